using Engine.Content;
using Engine.Motion;
using Engine.UI;
using Game.UI;
using QL.Haptic;
using QL.Sound;

namespace QuestSystem;

/// <summary>A message about one quest: it slides in from above, counts up what was done, and leaves by itself. A tap leads to all quests.</summary>
public sealed class SpinnerQuestView : UiComponent
{
    private CanvasGroup group = null!;
    private SpinnerQuestListItemView row = null!;
    private UiRect checkMark = null!;
    private Vector2 rest;
    private Sequence? motion;

    /// <summary>It has left by itself.</summary>
    public event Action? Finished;

    public bool IsShowing => Object.IsActiveSelf;

    /// <summary>The player has seen how far the quest is.</summary>
    public bool HasTold { get; private set; }

    private QuestToastSettings Settings => field ??= World.Settings<QuestSettings>().Toast;

    /// <param name="list">Leads to all quests. Only pointers can do so here too: a focus of keys would be lost in a moment.</param>
    public static SpinnerQuestView Add(UiRect screen, Button list)
    {
        var group = screen.NewChild<CanvasGroup>("Quest message");
        group.Rect.Around(531, 420, SpinnerQuestListItemView.Width, SpinnerQuestListItemView.Height);
        // Only its shadow is seen.
        group.Rect.AddImage("Shadow", new PanelSprite()).Rect.Fill(2, 2, 2, 2);
        var row = SpinnerQuestListItemView.Add(group.Rect, rim: 7);
        row.Rect.Fill();
        row.Object.Add(new TapForwarder { Button = list });
        var checkMark = group.Rect.AddIcon("done").Rect;
        checkMark.Around(806, 22, 100, 100);
        var view = group.Object.Add(new SpinnerQuestView { group = group, row = row, checkMark = checkMark, rest = group.Rect.AnchoredPosition });
        view.Hide();
        return view;
    }

    /// <param name="note">Stands in the bar at last, in place of the number. Null for none.</param>
    public void Show(SpinnerQuestProgressDelta delta, string? note = null)
    {
        Hide();
        Object.IsActiveSelf = true;
        row.ShowAsToast(delta.Quest, delta.FromValue);
        checkMark.Transform.LocalScale = Vector3.Zero;
        Place(0);
        motion = World.Get<Tweens>().Sequence().Unscaled().LinkedTo(Object).Append(Slide(0, 1, Settings.SlideInDuration).WithEase(Ease.OutCubic));
        if (delta.ToValue > delta.FromValue)
        {
            SoundService.Play(SoundPresetId.QuestProgress);
            motion.Append(Count(delta));
        }

        motion.AppendCall(() => HasTold = true);
        if (note is not null)
            motion.AppendCall(() => row.ShowNote(note));

        if (delta.BecameClaimable)
            motion.AppendCall(LetDoneBeHeard).Append(checkMark.Transform.ScaleTo(1, Settings.CheckPopDuration).WithEase(Ease.OutBack));

        // A note wants to be read after the number, and asks for something.
        motion.AppendPause(Settings.HoldDuration * (note is null ? 1 : 2))
            .Append(Slide(1, 0, Settings.SlideOutDuration).WithEase(Ease.InCubic)).OnComplete(Finish);
    }

    public void Hide()
    {
        motion?.Kill();
        Object.IsActiveSelf = HasTold = false;
    }

    private static void LetDoneBeHeard()
    {
        HapticService.PlayPreset(HapticPresetId.QuestDoneLight);
        SoundService.Play(SoundPresetId.QuestDone);
    }

    private void Finish()
    {
        Hide();
        Finished?.Invoke();
    }

    private Tween Slide(float from, float to, float seconds) => World.Get<Tweens>().Value(from, to, seconds, Place);

    private Tween Count(SpinnerQuestProgressDelta delta) => World.Get<Tweens>().Value(
        0, 1, Settings.ProgressTweenDuration, fraction => row.ShowProgress(double.Lerp(delta.FromValue, delta.ToValue, fraction)));

    /// <param name="presence">From 0, away, to 1, at rest.</param>
    private void Place(float presence)
    {
        group.Alpha = presence;
        Rect.AnchoredPosition = rest + (Vector2.UnitY * Settings.SlideOffsetY * (1 - presence));
        Transform.LocalScale = new Vector3(Settings.ToastRestScale * float.Lerp(Settings.EnterScale, 1, presence));
    }
}
