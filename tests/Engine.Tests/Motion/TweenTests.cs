/*
 * Drives tweens by stepping a world by hand and compares what they wrote with numbers worked out
 * from the elapsed seconds. The tweens module belongs to the world, so nothing moves until a frame
 * is run. Many tests start a linear tween with To, which reads and writes one shared field, and
 * either look at that field or let Record sample it frame by frame. Tweens made in a test body
 * count the next frame in full, while those made during a frame start counting with the one after.
 */
using Engine.Motion;

namespace Engine.Tests.Motion;

public sealed class TweenTests : IDisposable
{
    private readonly GameWorld world = new();
    private readonly Tweens tweens;
    private readonly SceneObject target;
    private float value;

    public TweenTests()
    {
        tweens = world.AddModule(new Tweens(world));
        target = new SceneObject("target", world.Scenes.Create("Test"));
    }

    public void Dispose() => world.Dispose();

    /// <summary>
    /// The numbers follow from the curves: InQuad gives 0.5 * 0.5 = 0.25, OutCubic 1 - 0.5 * 0.5 *
    /// 0.5 = 0.875, and an unset ease 1 - 0.5 * 0.5 = 0.75. Results above 1 lie beyond the target.
    /// </summary>
    [Theory]
    [InlineData(Ease.Unset, 0.75f)]
    [InlineData(Ease.Linear, 0.5f)]
    [InlineData(Ease.InQuad, 0.25f)]
    [InlineData(Ease.OutCubic, 0.875f)]
    [InlineData(Ease.InOutSine, 0.5f)]
    [InlineData(Ease.OutBack, 1.0877f)]
    [InlineData(Ease.OutBounce, 0.7656f)]
    [InlineData(Ease.OutElastic, 1.0156f)]
    public void Half_of_the_time_brings_the_share_of_the_way_that_the_ease_says(Ease ease, float expected)
    {
        Assert.Equal(expected, Easing.At(ease, 0.5f), 3);
    }

    [Fact]
    public void Every_ease_starts_at_the_start_and_ends_at_the_target()
    {
        foreach (var ease in Enum.GetValues<Ease>())
        {
            Assert.Equal(0, Easing.At(ease, 0), 3);
            Assert.Equal(1, Easing.At(ease, 1), 3);
        }

        // Pins the size of the enum, so adding or removing an ease fails here until the number is
        // changed too.
        Assert.Equal(36, Enum.GetValues<Ease>().Length);
    }

    [Fact]
    public void A_tween_stands_at_its_start_in_the_frame_that_makes_it_and_counts_from_there()
    {
        // The component starts inside the first frame, so the tween is born there and must not use
        // up that frame's 0.1 seconds. The second frame then gives 10 * 0.1 = 1.
        target.Add(new Once(() => target.Transform.MoveTo(new Vector3(10, 0, 0), 1).WithEase(Ease.Linear)));

        world.Frame(0.1);
        Assert.Equal(0, target.Transform.Position.X);

        world.Frame(0.1);
        Assert.Equal(1, target.Transform.Position.X, 4);
    }

    [Fact]
    public void A_count_ends_at_the_very_number()
    {
        var money = 0.1;
        // The frame is longer than the tween, and the comparison below has no tolerance, so the
        // last write has to be exactly 0.3 as a double.
        tweens.Value(() => money, x => money = x, 0.3, 0.1f);

        world.Frame(0.2);

        Assert.Equal(0.3, money);
    }

    [Fact]
    public void Every_second_loop_may_go_back()
    {
        // The delay takes the whole first frame, hence the leading 0. Each way then lasts two
        // frames, and the return runs through 0.5 to 0 before it climbs again.
        To(1, 0.2f).WithDelay(0.1f).Forever(LoopKind.BackAndForth);

        Assert.Equal([0, 0.5f, 1, 0.5f, 0, 0.5f], Record(6));
    }

    [Fact]
    public void An_endless_tween_starts_over_until_it_is_completed_which_leaves_it_where_it_is()
    {
        var completed = false;
        var tween = To(1, 0.2f).Forever().OnComplete(() => completed = true);

        // A loop lasts two frames, and its end is already the start of the next, so 0 is seen
        // there and never 1.
        Assert.Equal([0.5f, 0, 0.5f, 0, 0.5f], Record(5));
        // An endless tween has no end to jump to. Even a completing kill leaves the value at 0.5
        // and does not call OnComplete.
        tween.Kill(complete: true);

        Assert.Equal([0.5f, 0.5f], Record(2));
        Assert.False(completed);
    }

    [Fact]
    public void Only_unscaled_tweens_move_while_game_time_stands_still()
    {
        var unscaled = 0f;
        // Takes half of its second from the real frame time, while the scaled tween below gets 0.5
        // * 0 = 0 seconds.
        tweens.Value(0, 1, 1, x => unscaled = x).WithEase(Ease.Linear).Unscaled();
        To(1, 1);
        world.Clock.TimeScale = 0;

        world.Frame(0.5);

        Assert.Equal((0, 0.5f), (value, unscaled));
    }

    [Theory]
    [InlineData(false, 0.5f, "end")]
    [InlineData(true, 1f, "complete,end")]
    public void A_kill_calls_back_according_to_whether_it_completes(bool complete, float expectedValue, string expectedCalls)
    {
        var calls = new List<string>();
        To(1, 0.2f).WithId("bloom").OnComplete(() => calls.Add("complete")).OnEnd(() => calls.Add("end"));
        world.Frame(0.1);
        // Drops anything logged before the kill, so the list holds only what the kill brings
        // about.
        calls.Clear();

        tweens.Kill("bloom", complete);
        // One more frame would expose a tween that still moves or calls back twice. Without
        // completion the value stays at 0.1 / 0.2 = 0.5, with it the value jumps to 1.
        world.Frame(0.1);

        Assert.Equal(expectedCalls, string.Join(',', calls));
        Assert.Equal(expectedValue, value);
    }

    [Fact]
    public void A_tween_dies_with_its_object_and_still_tells_that_it_ended()
    {
        var (completed, ended) = (false, false);
        To(1, 1).LinkedTo(target).OnComplete(() => completed = true).OnEnd(() => ended = true);
        world.Frame(0.1);

        // Losing the linked object ends the tween where it stood after one frame, at 0.1: OnEnd is
        // called, OnComplete is not.
        target.Destroy();
        world.Frame(0.1);

        Assert.Equal((false, true, 0.1f), (completed, ended, value));
    }

    [Fact]
    public void A_paused_tween_dies_with_its_object_too()
    {
        var tween = To(1, 1).LinkedTo(target);
        // A paused tween makes no progress, so the check for a lost object must not depend on it
        // moving.
        tween.IsPaused = true;
        target.Destroy();

        world.Frame(0.1);

        Assert.False(tween.IsAlive);
    }

    [Fact]
    public void The_last_call_comes_even_when_the_one_before_fails()
    {
        var ended = false;
        // The exception must neither leave the frame nor keep OnEnd from being called.
        To(1, 0.1f).OnComplete(() => throw new InvalidOperationException("broken")).OnEnd(() => ended = true);

        world.Frame(0.2);

        Assert.True(ended);
    }

    [Fact]
    public void One_broken_tween_stops_alone()
    {
        // Throws at each write, which must end this tween alone and leave the next one its share
        // of the same frame.
        var broken = tweens.Value(0, 1, 1, _ => throw new InvalidOperationException("broken"));
        To(1, 1);

        world.Frame(0.1);

        Assert.False(broken.IsAlive);
        Assert.Equal(0.1f, value);
    }

    [Fact]
    public void An_overshooting_rotation_turns_beyond_its_target_and_back()
    {
        target.Transform.RotateLocalTo(Rotations.AngleAxis(90, Vector3.UnitY), 1).WithEase(Ease.OutBack);
        for (var i = 0; i < 5; i++)
            world.Frame(0.1);

        // OutBack stands at about 1.0877 at half time, and 90 * 1.0877 is about 98 degrees. An
        // interpolation clamped to its target would stop at 90.
        Assert.InRange(target.Transform.Rotation.ToEuler().Y, 95, 105);
    }

    [Fact]
    public void A_turn_may_be_longer_than_a_full_circle()
    {
        var travelled = 0f;
        target.Transform.TurnLocalBy(new Vector3(0, 0, 720), 1).WithEase(Ease.Linear);
        var last = target.Transform.LocalRotation;
        for (var i = 0; i < 10; i++)
        {
            world.Frame(0.1);
            // After two full circles the rotation equals the first one, so the end pose alone
            // would prove nothing. Each frame turns 720 / 10 = 72 degrees, less than 180, so the
            // angle between two frames is the true way.
            travelled += Rotations.Angle(last, target.Transform.LocalRotation);
            last = target.Transform.LocalRotation;
        }

        Assert.Equal(720, travelled, 0);
    }

    [Fact]
    public void A_shake_swings_to_both_sides_ever_less_and_comes_home()
    {
        // Without randomness the swings are predictable: the peaks fall on every second frame,
        // change sides and lose a quarter of the strength each time.
        target.Transform.ShakePosition(1, new Vector3(1, 0, 0), swings: 4, randomness: 0);
        var seen = new List<float>();
        for (var i = 0; i < 10; i++)
        {
            world.Frame(0.1);
            seen.Add(target.Transform.Position.X);
        }

        Assert.Equal([1, -0.75f, 0.5f, -0.25f, 0], seen.Where((_, i) => i % 2 == 1).Select(x => MathF.Round(x, 3)));
    }

    [Fact]
    public void A_playing_tween_allocates_nothing()
    {
        target.Transform.MoveTo(Vector3.One, 100);
        target.Transform.RotateLocalTo(Rotations.AngleAxis(90, Vector3.UnitY), 100);
        tweens.Sequence().Append(target.Transform.ScaleTo(2, 1)).AppendCall(() => value++).Forever(LoopKind.BackAndForth);
        void Play()
        {
            // 200 frames of 0.016 make 3.2 seconds, so the one-second sequence turns around
            // several times, while the 100-second tweens are still running.
            for (var i = 0; i < 200; i++)
                world.Frame(0.016);
        }

        // The first run warms up what is only allocated once, such as compiled code and grown
        // lists. Only the second is measured.
        Play();
        Assert.Equal(0, Garbage.Of(Play));
    }

    /// <summary>
    /// Linear, so that the share of the way equals the share of the time and expected values can be
    /// read off the frame times.
    /// </summary>
    private Tween To(float end, float seconds) =>
        tweens.Value(() => value, x => value = x, end, seconds).WithEase(Ease.Linear);

    /// <summary>
    /// Takes one sample after each frame of 0.1 seconds, rounded to four places so that sums of
    /// floats match plain literals.
    /// </summary>
    private float[] Record(int frames)
    {
        var seen = new float[frames];
        for (var i = 0; i < frames; i++)
        {
            world.Frame(0.1);
            seen[i] = MathF.Round(value, 4);
        }

        return seen;
    }

    /// <summary>
    /// Runs its action when the component starts, which puts the action inside a frame instead of
    /// before it.
    /// </summary>
    private sealed class Once(Action action) : Component
    {
        protected override void OnStarted() => action();
    }
}
