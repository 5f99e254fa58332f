using Engine.Content;
using Engine.Motion;
using Engine.UI;
using Game.UI;

namespace Game.Idle;

/// <summary>Starting over throws away the coins and the energy of a run. So the button asks first, and does it when it is pressed again.</summary>
public sealed class RestartQuestion : UiComponent, IFrameUpdate
{
    private const double Seconds = 2.5;
    private const float Beat = 1.12f;
    private const float BeatSeconds = 0.5f;

    private double end;
    private Tween? beat;

    /// <summary>It was pressed twice.</summary>
    public event Action? Confirmed;

    public required IconButton Button { get; init; }

    /// <summary>Shows only while the button asks.</summary>
    public required UiRect Words { get; init; }

    private bool IsAsked => beat is not null;

    public static RestartQuestion Add(IconButton button)
    {
        var plate = button.Rect.AddImage("Question", new PillSprite());
        // Between the airtime and the way to the finish.
        plate.Rect.At(-188, 108, 288, 60);
        var words = plate.Rect.AddText("Words", "", Theme.Text(40));
        words.SmallestSize = 26;
        words.Rect.Fill(left: 20, right: 20);
        words.Says("Run/StartOver");
        return button.Object.Add(new RestartQuestion { Button = button, Words = plate.Rect });
    }

    public void FrameUpdate()
    {
        if (IsAsked && World.Clock.Time > end)
            Rest();
    }

    protected override void OnCreated()
    {
        Words.Object.IsActiveSelf = false;
        Button.Button.Clicked += Press;
    }

    protected override void OnDisabled() => Rest();

    private void Press()
    {
        if (IsAsked || !World.Settings<IdleScreenSettings>().AsksBeforeRestart)
        {
            Rest();
            Confirmed.Raise();
            return;
        }

        end = World.Clock.Time + Seconds;
        beat = Button.Icon.Transform.Pulse(Beat, BeatSeconds);
        Button.Block.Tone = Tone.Red;
        Words.Object.IsActiveSelf = true;
    }

    private void Rest()
    {
        if (beat is null)
            return;

        beat.Kill();
        beat = null;
        Button.Icon.Transform.LocalScale = Vector3.One;
        Button.Block.Tone = Tone.Blue;
        Words.Object.IsActiveSelf = false;
    }
}
