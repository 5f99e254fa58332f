using Engine.Motion;
using Engine.UI;
using Game.UI;

namespace SpinnerEnergySystem;

/// <summary>How many launches the player has, and on a tab below the time to the next.</summary>
public sealed class EnergyPill : UiComponent
{
    private const float AlarmSeconds = 0.45f;

    private static readonly Color Empty = Color.FromHex("FF9AA5");

    private Tween? motion;

    public CurrencyPill Pill { get; private init; } = null!;

    /// <summary>Opens what sells energy.</summary>
    public QLButton Button { get; private init; } = null!;

    private Label Time { get; init; } = null!;

    private bool HasTime { get; init; }

    /// <summary>A red light on the pill.</summary>
    private Image Alarm { get; init; } = null!;

    /// <param name="hasTime">Without it the tab stays away.</param>
    public static EnergyPill Add(UiRect parent, bool hasTime = true)
    {
        var place = parent.NewChild("Energy").At(676, 52, 222, CurrencyPill.Height + 42);
        var time = AddTime(place);
        var pill = CurrencyPill.Add(place, "energy", "0");
        pill.Rect.At(0, 0, 222, CurrencyPill.Height);
        var alarm = pill.Rect.AddImage("Alarm", new BoxSprite(Tone.Red.Top, Tone.Red.Bottom, radius: CurrencyPill.Height / 2));
        alarm.Rect.Fill();
        (alarm.Transform.SiblingIndex, alarm.Alpha) = (0, 0);
        // It reaches over the time below.
        return place.Object.Add(new EnergyPill
        {
            Pill = pill, Button = pill.Rect.AddButton(top: 10, bottom: 42), Time = time, Alarm = alarm, HasTime = hasTime,
        });
    }

    /// <summary>It is only there while launches cost energy.</summary>
    public void Show(EnergyStatus energy)
    {
        Object.IsActiveSelf = energy.IsActive;
        Pill.Amount.Text = energy.Count.ToString(CultureInfo.CurrentCulture);
        Pill.Amount.Color = energy.Count > 0 ? Color.White : Empty;
        Time.Text = energy.Clock;
        Time.Transform.Parent!.Object.IsActiveSelf = HasTime && energy.SecondsToNext is not null;
    }

    /// <summary>Energy has come or gone.</summary>
    public void Pop()
    {
        motion?.Kill(complete: true);
        motion = Pill.Icon.Transform.Punch(1.3f, 0.07f, 0.22f);
    }

    /// <summary>There is too little of it.</summary>
    public void Refuse()
    {
        motion?.Kill(complete: true);
        Alarm.Alpha = 1;
        motion = World.Get<Tweens>().Sequence().Unscaled().LinkedTo(Object)
            .Append(Pill.Transform.ShakePosition(AlarmSeconds, new Vector3(16, 0, 0), swings: 8, randomness: 0))
            .Join(Alarm.FadeTo(0, AlarmSeconds).WithEase(Ease.InQuad));
    }

    protected override void OnDisabled() => motion?.Kill(complete: true);

    private static Label AddTime(UiRect place)
    {
        var tab = place.AddImage("Countdown", new BoxSprite(Theme.Navy with { A = 0.82f }, radius: 22));
        tab.Rect.At(40, 56, 164, 62);
        tab.Rect.AddIcon("clock", shadow: 0).Rect.Around(30, 39, 34, 34);
        var time = tab.Rect.AddText("Time", "", Theme.Text(32));
        time.Color = Theme.PaleText;
        time.Rect.Fill(46, 18, 8);
        return time;
    }
}
