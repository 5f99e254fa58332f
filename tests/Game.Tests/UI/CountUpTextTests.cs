/*
 * Checks the numbers that roll up in a label, each kind with its own format, prefix, suffix or
 * function for the words. The rolls run in a bare UI world whose frames the tests step themselves,
 * so the value at a given time is known exactly.
 */
using Engine.Motion;
using Engine.UI;
using Game.UI;

namespace Game.Tests.UI;

public sealed class CountUpTextTests : IDisposable
{
    private readonly UiWorld ui = new();
    private readonly Label label;

    public CountUpTextTests() => label = ui.Canvas.NewChild<Label>("Number");

    public void Dispose() => ui.Dispose();

    [Fact]
    public void Each_number_rolls_in_its_own_words()
    {
        // Halfway from 1 to 11 is 6.
        AssertHalfway("+6 m", label.CountUpInt(1, 11, 1, "+", " m"));
        AssertHalfway("<6>", label.CountUpInt(1, 11, 1, static value => $"<{value}>"));
        AssertHalfway("x1.5", label.CountUpFloat(1, 2, 1, "F1", "x"));
        AssertHalfway("1.5!", label.CountUpFloat(1, 2, 1, static value => $"{value}!"));
        AssertHalfway("1.50 s", label.CountUpDouble(1, 2, 1, "F2", suffix: " s"));
        AssertHalfway("1.5?", label.CountUpDouble(1, 2, 1, static value => $"{value}?"));
        AssertHalfway("+1.5K coins", label.CountUpAbbreviated(1000, 2000, 1, "+", " coins"));
        AssertHalfway("1.5K", label.CountUpFloatAbbreviated(1000, 2000, 1));
    }

    [Fact]
    public void Only_a_new_number_is_put_into_words()
    {
        var told = new List<int>();
        label.CountUpInt(0, 3, 1, Tell).WithEase(Ease.Linear);

        ui.Run(1.1);

        // Many frames pass in 1.1 seconds, but the function is called just once for each whole
        // number, the first one included.
        Assert.Equal([0, 1, 2, 3], told);

        string Tell(int value)
        {
            told.Add(value);
            return "";
        }
    }

    /// <summary>
    /// Eight frames of a sixteenth make half of the one-second roll, and the linear ease makes that
    /// half of the way. The roll is ended afterwards, as the next one writes to the same label.
    /// </summary>
    private void AssertHalfway(string expected, Tween roll)
    {
        roll.WithEase(Ease.Linear);
        for (var frame = 0; frame < 8; frame++)
            ui.World.Frame(1 / 16.0);

        Assert.Equal(expected, label.Text);
        roll.Kill();
    }
}
