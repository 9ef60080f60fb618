import { TestBed } from '@angular/core/testing';
import { type PollTask, PaymentsService } from '../../../../common/cash/payments.service';
import { fakePlatform } from '../../../../testing/fake-platform';
import { timeUntilEnd } from '../../../../testing/time-limits';
import { ScreenWork } from '../../../core/dialogs/screen-work';
import { PaymentPoll } from './payment-poll';

describe('the poll of payments', () => {
  const work = { isOver: false };
  const getPollStatus = vi.fn<(id: string) => Promise<Partial<PollTask>>>();
  const run = () => {
    TestBed.configureTestingModule({
      providers: [
        ...fakePlatform(),
        PaymentPoll,
        { provide: ScreenWork, useValue: work },
        {
          provide: PaymentsService,
          useValue: { startPoll: async () => ({ id: '5' }), getPollStatus },
        },
      ],
    });
    return TestBed.inject(PaymentPoll).run('7', '2027-03-06');
  };

  beforeEach(() => {
    vi.useFakeTimers();
    work.isOver = false;
    getPollStatus.mockReset();
  });
  afterEach(() => vi.useRealTimers());

  it('ends with the first status that says so', async () => {
    getPollStatus
      .mockRejectedValueOnce(new Error())
      .mockResolvedValueOnce({ processed: true, success: false })
      .mockResolvedValue({ processed: true, success: true });
    const poll = run();
    expect(await timeUntilEnd(poll)).toBe(15_000);
    expect(await poll).toBe(true);
  });

  it('is given up after a minute, whatever comes late', async () => {
    getPollStatus.mockResolvedValue({ processed: false });
    const poll = run();
    expect(await timeUntilEnd(poll)).toBe(60_000);
    expect(await poll).toBe(false);
    expect(getPollStatus).toHaveBeenCalledTimes(11);
    await vi.advanceTimersByTimeAsync(60_000);
    expect(getPollStatus).toHaveBeenCalledTimes(11);
  });

  it('asks no more once the screen is left', async () => {
    getPollStatus.mockResolvedValue({ processed: false });
    void run();
    await vi.advanceTimersByTimeAsync(5_000);
    work.isOver = true;
    await vi.advanceTimersByTimeAsync(60_000);
    expect(getPollStatus).toHaveBeenCalledOnce();
    expect(vi.getTimerCount()).toBe(0);
  });
});
