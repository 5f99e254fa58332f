using Engine.Content;
using Engine.Motion;
using Engine.UI;
using Environment.Collectables;
using Game.UI;
using Kestrun.Whirlix;

namespace Game.Idle;

/// <summary>The diamonds that a run can still find, set into the way bar like jewels. The one that is taken pops and turns pale.</summary>
public sealed class DiamondMarks : UiComponent
{
    /// <summary>Hardly wider than the bar, so that nobody looks for them in the meadow behind it.</summary>
    private const float Size = 42;

    private readonly List<Mark> marks = [];
    private readonly List<float> heights = [];

    /// <summary>Still to be found.</summary>
    public int Count => marks.Count(static mark => mark.Id.Length > 0);

    /// <param name="start">Where the way begins on the bar.</param>
    public static DiamondMarks Add(UiRect start)
    {
        var diamonds = start.NewChild("Diamonds").Fill().Object.Add<DiamondMarks>();
        // Painted behind the loading screen, not at the first launch.
        diamonds.Show([("", 0)]);
        return diamonds;
    }

    /// <param name="diamonds">Their ids, and the part of the way that leads to each, 0 to 1, from the nearest on.</param>
    public void Show(IReadOnlyCollection<(string Id, float Part)> diamonds)
    {
        heights.Clear();
        heights.AddRange(diamonds.Select(static diamond => WayBar.RoadProgressTrackY(diamond.Part)));
        Spread(heights, World.Settings<IdleScreenGemProgressBarSettings>().SmallestGap);
        var count = 0;
        foreach (var (id, _) in diamonds)
        {
            if (count == marks.Count)
                marks.Add(new Mark(AddJewel()));

            marks[count].Show(id, heights[count]);
            count++;
        }

        foreach (var unused in marks.Skip(count))
            unused.Hide();
    }

    /// <summary>The bar only shows during a run, whose start and length are known by then.</summary>
    protected override void OnEnabled()
    {
        GameEvents.CollectableCollected += OnCollected;
        if (CurrentWhirlix.Instance.Controller is { HasLaunched: true } whirlix && World.FindFirst<CollectableManager>() is { } level)
            Show([.. level.GetUncollectedGems().Select(diamond => (diamond.Id, PartOfWay(diamond.SortKeyZ, whirlix)))]);
    }

    protected override void OnDisabled() => GameEvents.CollectableCollected -= OnCollected;

    private static float PartOfWay(float z, WhirlixController whirlix) =>
        whirlix.WinDistanceMeters > 0 ? (z - whirlix.RunStartZ) / whirlix.WinDistanceMeters : 0;

    /// <summary>Moves apart what lies too close together. A group stays around its own middle.</summary>
    private static void Spread(List<float> heights, float gap)
    {
        Span<float> pushedUp = stackalloc float[heights.Count];
        for (var i = 0; i < heights.Count; i++)
            pushedUp[i] = i == 0 ? heights[i] : MathF.Max(heights[i], pushedUp[i - 1] + gap);

        var pushedDown = float.PositiveInfinity;
        for (var i = heights.Count - 1; i >= 0; i--)
        {
            pushedDown = MathF.Min(heights[i], pushedDown - gap);
            heights[i] = (pushedUp[i] + pushedDown) / 2;
        }
    }

    private Image AddJewel() => Rect.AddIcon("diamond", shadow: 0, edge: 4);

    private void OnCollected(string id) => marks.Find(mark => mark.Id == id)?.Pop();

    private sealed class Mark(Image jewel)
    {
        private const float TakenAlpha = 0.5f;

        private Sequence? pop;

        /// <summary>Empty for one that can't be taken any more.</summary>
        public string Id { get; private set; } = "";

        public void Show(string id, float height)
        {
            pop?.Kill();
            Id = id;
            jewel.Color = Color.White;
            jewel.Rect.Hang(new Vector2(0.5f, 0), 0, height, Size, Size);
            jewel.Transform.LocalScale = Vector3.One;
            jewel.Object.IsActiveSelf = true;
        }

        public void Hide()
        {
            pop?.Kill();
            Id = "";
            jewel.Object.IsActiveSelf = false;
        }

        public void Pop()
        {
            Id = "";
            pop?.Kill();
            var motion = jewel.World.Settings<IdleScreenGemProgressBarSettings>();
            pop = jewel.World.Get<Tweens>().Sequence().LinkedTo(jewel.Object)
                .Append(jewel.Transform.ScaleTo(motion.PeakScale, motion.UpDuration).WithEase(motion.UpEase))
                .Append(jewel.Transform.ScaleTo(1, motion.DownDuration).WithEase(motion.DownEase))
                .AppendCall(() => jewel.Color = Color.White with { A = TakenAlpha })
                .Append(jewel.Transform.ScaleTo(motion.TakenScale, motion.HideDuration).WithEase(motion.HideEase));
        }
    }
}
