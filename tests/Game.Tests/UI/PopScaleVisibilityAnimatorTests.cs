/*
 * Checks how an element pops in and out by its scale, driven by frames of a UiWorld. The
 * constructor gives it a scale of 2, so that a return to a plain 1 would be noticed. The callbacks
 * write into a shared list, which shows which of them came and in what order.
 */
using System.Numerics;
using Engine.UI;
using Game.UI;

namespace Game.Tests.UI;

public sealed class PopScaleVisibilityAnimatorTests : IDisposable
{
    private readonly UiWorld ui = new();
    private readonly UiRect parent;
    private readonly PopScaleVisibilityAnimator pop;
    private readonly List<string> ended = [];

    public PopScaleVisibilityAnimatorTests()
    {
        parent = ui.Canvas.NewChild("Parent");
        pop = parent.NewChild<PopScaleVisibilityAnimator>("Star");
        pop.Transform.LocalScale = new Vector3(2);
    }

    public void Dispose() => ui.Dispose();

    [Fact]
    public void An_element_comes_back_at_its_own_scale_also_out_of_the_middle_of_going()
    {
        pop.Hide(() => ended.Add("hidden"));
        ui.Run(0.1);
        Assert.True(pop.IsHiding);
        // The upper limit lies above 2, so the scale may swell a little before it shrinks.
        Assert.InRange(pop.Transform.LocalScale.X, 0.1f, 2.5f);

        // Showing cuts off the hiding that still runs, and the callback of that one is dropped:
        // the list at the end has a single "hidden".
        pop.Show(() => ended.Add("shown"));
        ui.Run(0.4);
        Assert.Equal((true, 2), (pop.Object.IsActive, pop.Transform.LocalScale.X));

        pop.Hide(() => ended.Add("hidden"));
        ui.Run(0.3);
        Assert.False(pop.Object.IsActiveSelf);

        pop.Show();
        Assert.Equal(0, pop.Transform.LocalScale.X);
        ui.Run(0.4);
        Assert.Equal(2, pop.Transform.LocalScale.X);
        Assert.Equal(["shown", "hidden"], ended);
    }

    [Fact]
    public void Nobody_waits_for_what_cannot_be_seen()
    {
        // Under a parent that is switched off there is nothing to watch, so both calls reach their
        // end state and call back without a frame.
        parent.Object.IsActiveSelf = false;

        pop.Hide(() => ended.Add("hidden"));
        Assert.False(pop.Object.IsActiveSelf);
        pop.Show(() => ended.Add("shown"));

        Assert.Equal(["hidden", "shown"], ended);
        Assert.Equal((true, 2), (pop.Object.IsActiveSelf, pop.Transform.LocalScale.X));
    }
}
