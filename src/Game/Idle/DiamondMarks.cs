using Engine.Content;
using Engine.Motion;
using Engine.UI;
using Environment.Collectables;
using Game.UI;
using Kestrun.Whirlix;

namespace Game.Idle;

/// <summary>The diamonds that a run can still find, each beside its place on the way bar. The one that is taken pops.</summary>
public sealed class DiamondMarks : UiComponent
{
    private const float LargestIcon = 58;
    private const float SmallestIcon = 30;

    /// <summary>From the middle of the bar. The whirlix climbs past them and hides none.</summary>
    private const float Aside = -56;

    /// <summary>The more there are, the smaller they get, or a long level's would cover each other.</summary>
    private const float RoomForAll = 500;

    private readonly List<Mark> marks = [];

    /// <summary>Still shown.</summary>
    public int Count => marks.Count(static mark => mark.Id.Length > 0);

    /// <param name="start">Where the way begins on the bar.</param>
    public static DiamondMarks Add(UiRect start)
    {
        var diamonds = start.NewChild("Diamonds").Fill().Object.Add<DiamondMarks>();
        // Painted behind the loading screen, not at the first launch.
        diamonds.Show([("", 0)]);
        return diamonds;
    }

    /// <param name="diamonds">Their ids, and the part of the way that leads to each, 0 to 1.</param>
    public void Show(IReadOnlyCollection<(string Id, float Part)> diamonds)
    {
        var size = Math.Clamp(RoomForAll / Math.Max(diamonds.Count, 1), SmallestIcon, LargestIcon);
        var count = 0;
        foreach (var (id, part) in diamonds)
        {
            if (count == marks.Count)
                marks.Add(new Mark(Rect.AddIcon("diamond", shadow: 0).Rect));

            marks[count++].Show(id, WayBar.RoadProgressTrackY(part), size);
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

    private void OnCollected(string id) => marks.Find(mark => mark.Id == id)?.Pop();

    private sealed class Mark(UiRect icon)
    {
        private Sequence? pop;

        /// <summary>Empty for one that shows nothing.</summary>
        public string Id { get; private set; } = "";

        public void Show(string id, float height, float size)
        {
            pop?.Kill();
            Id = id;
            icon.Hang(new Vector2(0.5f, 0), Aside, height, size, size);
            icon.Transform.LocalScale = Vector3.One;
            icon.Object.IsActiveSelf = true;
        }

        public void Hide()
        {
            pop?.Kill();
            Id = "";
            icon.Object.IsActiveSelf = false;
        }

        public void Pop()
        {
            Id = "";
            pop?.Kill();
            var motion = icon.World.Settings<IdleScreenGemProgressBarSettings>();
            pop = icon.World.Get<Tweens>().Sequence().LinkedTo(icon.Object)
                .Append(icon.Transform.ScaleTo(motion.PeakScale, motion.UpDuration).WithEase(motion.UpEase))
                .Append(icon.Transform.ScaleTo(1, motion.DownDuration).WithEase(motion.DownEase))
                .Append(icon.Transform.ScaleTo(0, motion.HideDuration).WithEase(motion.HideEase))
                .AppendCall(Hide);
        }
    }
}
