/** Heavy work cut into frames. */
export interface TimeSlicedJob {
  /** Works until `budgetMs` have passed, overrunning by one unit of work at most; true once finished. */
  step(budgetMs?: number): boolean;
}
