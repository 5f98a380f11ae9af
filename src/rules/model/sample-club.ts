/** Every load of the sample data makes the club with this id. */
export const SAMPLE_CLUB_ID = '01a17739-3400-7000-8000-000000000001';

/** The club to look around and practise in, also where its list has gone on to a phone. */
export const isSampleClub = (clubId: string | undefined): boolean => clubId === SAMPLE_CLUB_ID;
