using Engine.Content;
using Engine.Motion;
using Engine.UI;
using Game.UI;

namespace QuestSystem;

/// <summary>
/// The rows of the list. Each has a place that follows the order, and comes in and beats within it. So nothing jumps, however much happens at once,
/// and the player may scroll meanwhile.
/// </summary>
public sealed class QuestRows : UiComponent, IFrameUpdate
{
    private const float Top = 8;
    private const float Step = SpinnerQuestListItemView.Height + 14;
    private const float UnitsASecond = 1800;
    private const float ShortestMove = 0.15f;
    private const float LongestMove = 0.75f;

    /// <summary>From the last claim until the first of the claimed rows moves away, so that none moves under a hasty finger.</summary>
    private const double SecondsToMove = 0.35;

    /// <summary>For the others, so that the next to be claimed soon lies under the finger.</summary>
    private const float SecondsToCloseUp = 0.15f;

    private const float LeaveSeconds = 0.2f;

    private readonly StaggeredLayoutIntro intro = new();
    private readonly List<SpinnerQuestListItemView> rows = [];
    private readonly Queue<SpinnerQuestListItemView> claimed = [];
    private ScrollView view = null!;
    private CanvasGroup group = null!;
    private float margin;
    private double nextMove;

    /// <summary>The player presses the button of a row.</summary>
    public event Action<SpinnerQuestListItemView>? ClaimPressed;

    /// <summary>The player wants to know how a quest is done.</summary>
    public event Action<Quest>? OpenPressed;

    /// <summary>From top to bottom.</summary>
    public IReadOnlyList<SpinnerQuestListItemView> Rows => rows;

    /// <param name="margin">Beside the rows.</param>
    public static QuestRows Add(ScrollView view, float margin)
    {
        var content = view.Rect.NewChild("Rows");
        content.Pivot = new Vector2(0.5f, 1);
        content.Hang(new Vector2(0.5f, 1), 0, 0, SpinnerQuestListItemView.Width + (2 * margin), 0);
        return content.Object.Add(new QuestRows { view = view, group = content.Object.Add<CanvasGroup>(), margin = margin });
    }

    /// <summary>Puts all in their places at once.</summary>
    public void Show(IReadOnlyList<Quest> quests)
    {
        intro.Stop();
        claimed.Clear();
        group.AnimateVisibility(true, 0);
        while (rows.Count < quests.Count)
            rows.Add(AddRow());

        foreach (var row in rows.Skip(quests.Count))
            PlaceOf(row).Object.Destroy();

        rows.RemoveRange(quests.Count, rows.Count - quests.Count);
        for (var i = 0; i < rows.Count; i++)
        {
            HaltedPlaceOf(rows[i]).At(margin, Top + (i * Step), SpinnerQuestListItemView.Width, SpinnerQuestListItemView.Height);
            rows[i].Show(quests[i]);
        }

        Rect.Size = Rect.Size with { Y = Top + (quests.Count * Step) };
    }

    /// <summary>Lets them come in one after the other.</summary>
    public void PlayIntro() => intro.PlayRows(Rect, [.. rows.Select(static row => row.Rect)]);

    /// <summary>They can't be used any more, and fade after a while. The end is told, unless others are shown before.</summary>
    public void Leave(float delay, Action onEnd) => group.AnimateVisibility(false, LeaveSeconds).WithDelay(delay).OnComplete(onEnd);

    /// <summary>Lets a claimed row slide to the end in its turn.</summary>
    public void Retire(SpinnerQuestListItemView row)
    {
        row.PopCheckMark();
        claimed.Enqueue(row);
        nextMove = Math.Max(nextMove, World.Clock.UnscaledTime + SecondsToMove);
    }

    public void FrameUpdate()
    {
        if (claimed.Count > 0 && World.Clock.UnscaledTime >= nextMove)
            nextMove = World.Clock.UnscaledTime + MoveToEnd(claimed.Dequeue());

        // A row that moves up takes the focus of keys along.
        if (World.Clock.UnscaledTime < nextMove && Ui.Focus.Current is { } focus && focus.Transform.IsBelow(Transform))
            view.Reveal(focus.FocusArea);
    }

    protected override void OnDisabled()
    {
        intro.Stop();
        World.Get<Tweens>().Kill(group);
    }

    private static UiRect PlaceOf(SpinnerQuestListItemView row) => row.Rect.ParentRect!;

    private UiRect HaltedPlaceOf(SpinnerQuestListItemView row)
    {
        var place = PlaceOf(row);
        World.Get<Tweens>().Kill(place);
        place.Object.Require<CanvasGroup>().Alpha = 1;
        return place;
    }

    private SpinnerQuestListItemView AddRow()
    {
        var row = SpinnerQuestListItemView.Add(Rect.NewChild<CanvasGroup>("Place").Rect);
        var settings = World.Settings<QuestSettings>();
        row.Object.Add(new ScaleAnimation
        {
            Max = settings.ClaimableBeatScale, Seconds = settings.ClaimableBeatHalfDuration, Ease = settings.ClaimableBeatEase,
        });
        row.ClaimButton.Clicked += () => ClaimPressed?.Invoke(row);
        row.Object.Add(new QLButton { Tints = new ControlTints { Disabled = Color.White } }).Clicked += () => Open(row);
        return row;
    }

    /// <summary>Unless rows are on their way: then the tap was meant for one that could be claimed.</summary>
    private void Open(SpinnerQuestListItemView row)
    {
        if (claimed.Count == 0 && World.Clock.UnscaledTime >= nextMove)
            OpenPressed?.Invoke(row.Quest!);
    }

    /// <returns>How long it takes.</returns>
    private float MoveToEnd(SpinnerQuestListItemView moved)
    {
        rows.Remove(moved);
        rows.Add(moved);
        // It passes behind the others.
        PlaceOf(moved).Transform.SiblingIndex = 0;
        var way = MathF.Abs(HeightAt(rows.Count - 1) - PlaceOf(moved).AnchoredPosition.Y);
        var seconds = Math.Clamp(way / UnitsASecond, ShortestMove, LongestMove);
        for (var i = 0; i < rows.Count; i++)
            HaltedPlaceOf(rows[i]).AnchoredYTo(HeightAt(i), rows[i] == moved ? seconds : SecondsToCloseUp).WithEase(Ease.InOutSine).Unscaled();

        if (way > Step * 1.5f)
            HideOnTheWay(PlaceOf(moved), seconds);

        return seconds;
    }

    /// <summary>Its words would flicker in the gaps between the rows that it passes.</summary>
    private void HideOnTheWay(UiRect place, float seconds)
    {
        var light = place.Object.Require<CanvasGroup>();
        World.Get<Tweens>().Value(1, -1, seconds, way => light.Alpha = Numbers.Clamp01((MathF.Abs(way) * 2.5f) - 1.5f))
            .WithEase(Ease.Linear).WithTarget(place).LinkedTo(place.Object).Unscaled();
    }

    private static float HeightAt(int index) => -Top - (index * Step) - (SpinnerQuestListItemView.Height / 2);
}
