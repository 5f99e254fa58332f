using Engine.Content;
using Engine.Motion;
using Engine.UI;
using Environment.Collectables;
using Game.UI;
using Kestrun.Whirlix;

namespace Game.Idle;

/// <summary>The diamonds that a run can still find, each a bead at its place on the way bar. The one that is taken pops.</summary>
public sealed class DiamondMarks : UiComponent
{
    private const float Size = 44;
    private const float IconSize = 36;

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
        var count = 0;
        foreach (var (id, part) in diamonds)
        {
            if (count == marks.Count)
                marks.Add(new Mark(AddBead()));

            marks[count++].Show(id, WayBar.RoadProgressTrackY(part));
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

    /// <summary>Its rim ties it to the bar. A bare diamond would look like one that lies in the meadow.</summary>
    private UiRect AddBead()
    {
        var bead = Rect.AddImage("Diamond", new BoxSprite(Theme.Ink, radius: Size, rim: 3)).Rect;
        bead.AddIcon("diamond", shadow: 0, edge: 0).Rect.Hang(new Vector2(0.5f), 0, 0, IconSize, IconSize);
        return bead;
    }

    private void OnCollected(string id) => marks.Find(mark => mark.Id == id)?.Pop();

    private sealed class Mark(UiRect bead)
    {
        private Sequence? pop;

        /// <summary>Empty for one that shows nothing.</summary>
        public string Id { get; private set; } = "";

        public void Show(string id, float height)
        {
            pop?.Kill();
            Id = id;
            bead.Hang(new Vector2(0.5f, 0), 0, height, Size, Size);
            bead.Transform.LocalScale = Vector3.One;
            bead.Object.IsActiveSelf = true;
        }

        public void Hide()
        {
            pop?.Kill();
            Id = "";
            bead.Object.IsActiveSelf = false;
        }

        public void Pop()
        {
            Id = "";
            pop?.Kill();
            var motion = bead.World.Settings<IdleScreenGemProgressBarSettings>();
            pop = bead.World.Get<Tweens>().Sequence().LinkedTo(bead.Object)
                .Append(bead.Transform.ScaleTo(motion.PeakScale, motion.UpDuration).WithEase(motion.UpEase))
                .Append(bead.Transform.ScaleTo(1, motion.DownDuration).WithEase(motion.DownEase))
                .Append(bead.Transform.ScaleTo(0, motion.HideDuration).WithEase(motion.HideEase))
                .AppendCall(Hide);
        }
    }
}
