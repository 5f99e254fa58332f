/*
 * Checks the order and timing of tweens in a sequence by moving two numbers, a and b, and noting
 * calls in a list. The world drives it: each Frame moves time on, and Record notes both numbers
 * after every step of 0.1 s. A and B make linear tweens, so expected values can be worked out in
 * the head.
 */
using Engine.Motion;

namespace Engine.Tests.Motion;

public sealed class SequenceTests : IDisposable
{
    private readonly GameWorld world = new();
    private readonly Tweens tweens;
    private readonly List<string> calls = [];
    private float a;
    private float b;

    public SequenceTests() => tweens = new Tweens(world);

    public void Dispose() => world.Dispose();

    [Fact]
    public void Parts_play_one_after_another_together_or_at_a_given_time()
    {
        tweens.Sequence()
            .Append(A(1, 0.2f))
            .Join(B(1, 0.1f))
            .AppendPause(0.1f)
            .Append(A(0, 0.1f))
            .Insert(0.3f, B(5, 0.2f));

        // The pause lasts from 0.2 to 0.3 s. Then a falls to 0 while b, which starts from the 1 it
        // has reached, is halfway to 5 at 0.4 s.
        Assert.Equal([(0.5f, 1), (1, 1), (1, 1), (0, 3), (0, 5)], Record(5));
    }

    [Fact]
    public void A_long_frame_leaves_out_no_call_and_no_end()
    {
        var sequence = tweens.Sequence()
            .AppendCall(() => calls.Add("first"))
            .Append(A(1, 0.01f).OnComplete(() => calls.Add("arrived")))
            .AppendCall(() => calls.Add("between"))
            .Append(A(3, 0.01f))
            .AppendCall(() => calls.Add("last"))
            .OnComplete(() => calls.Add("complete"));

        // One frame of 0.1 s covers the whole 0.02 s, yet the calls must come in order.
        world.Frame(0.1);

        Assert.Equal(["first", "arrived", "between", "last", "complete"], calls);
        Assert.Equal(3, a);
        Assert.False(sequence.IsAlive);
    }

    [Fact]
    public void Each_loop_starts_from_the_first_state_and_calls_again()
    {
        tweens.Sequence().Append(A(1, 0.1f)).AppendCall(() => calls.Add("call")).Append(A(4, 0.1f)).Forever();

        // A round takes 0.2 s. The frame that ends it already shows the start of the next, so 0 is
        // seen and not 4.
        Assert.Equal([1, 0, 1, 0], Record(4).Select(pair => pair.Item1));
        Assert.Equal(["call", "call"], calls);
    }

    [Fact]
    public void Going_back_retraces_the_way()
    {
        tweens.Sequence().Append(A(1, 0.2f)).Append(B(1, 0.2f)).Forever(LoopKind.BackAndForth);

        // It turns at 0.4 s, when both are 1, and again at 0.8 s, when both are 0.
        Assert.Equal(
            [(0.5f, 0), (1, 0), (1, 0.5f), (1, 1), (1, 0.5f), (1, 0), (0.5f, 0), (0, 0), (0.5f, 0)],
            Record(9));
    }

    [Fact]
    public void Killing_a_target_stops_its_part_and_lets_the_others_play_on()
    {
        var target = new object();
        tweens.Sequence().Append(A(1, 0.2f).WithTarget(target)).Join(B(1, 0.2f));
        world.Frame(0.1);

        tweens.Kill(target);
        world.Frame(0.1);

        // The killed part stays halfway instead of jumping to its end.
        Assert.Equal((0.5f, 1), (a, b));
    }

    [Fact]
    public void A_call_may_kill_its_own_sequence()
    {
        Sequence? sequence = null;
        // The variable is declared first because the call refers to it. That works since the call
        // runs in a frame, not while the sequence is built.
        sequence = tweens.Sequence()
            .AppendCall(() => sequence!.Kill(complete: true))
            .Append(A(1, 1).OnEnd(() => calls.Add("part ended")))
            .OnComplete(() => calls.Add("complete"));

        world.Frame(0.1);

        // Completing takes a to its end, though only 0.1 s of 1 s has passed. The sequence reports
        // before its part does.
        Assert.Equal(1, a);
        Assert.Equal(["complete", "part ended"], calls);
    }

    private Tween A(float to, float seconds) => tweens.Value(() => a, x => a = x, to, seconds).WithEase(Ease.Linear);

    private Tween B(float to, float seconds) => tweens.Value(() => b, x => b = x, to, seconds).WithEase(Ease.Linear);

    private (float, float)[] Record(int frames)
    {
        var seen = new (float, float)[frames];
        for (var i = 0; i < frames; i++)
        {
            world.Frame(0.1);
            // Rounded, so that exact comparison isn't upset by float errors.
            seen[i] = (MathF.Round(a, 4), MathF.Round(b, 4));
        }

        return seen;
    }
}
