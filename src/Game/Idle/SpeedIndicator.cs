using Engine.UI;
using Game.UI;

namespace UI.Screens.IdleScreen;

/// <summary>Three digits for a speed, which begin as pale zeros.</summary>
public sealed class SpeedIndicator : UiComponent
{
    private const string PaleZero = "<alpha=#88>0";

    private readonly Label[] digits = new Label[3];

    public static SpeedIndicator Add(UiRect parent)
    {
        var indicator = parent.NewChild<SpeedIndicator>("Speed indicator");
        for (var i = 0; i < indicator.digits.Length; i++)
        {
            indicator.digits[i] = indicator.Rect.AddText($"Digit {i + 1}", PaleZero, Theme.Text(92));
            indicator.digits[i].Rect.Hang(new Vector2(0.5f), (i - 1) * 58, 0, 58, 100);
        }

        return indicator;
    }

    protected override void OnEnabled()
    {
        foreach (var digit in digits)
            digit?.Text = PaleZero;
    }
}
