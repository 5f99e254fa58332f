using Engine.Graphics;

namespace Game.World.Ground;

/// <summary>
/// Where the ground shows what happened on it. To look for that costs more than half of what its pixels cost, so only marked land is drawn with it.
/// </summary>
public sealed class GroundMarks
{
    /// <summary>In metres, from the middle of what left a mark.</summary>
    private const float Reach = 2;

    private GroundMarks()
    {
    }

    /// <summary>Around all places where grass was cut.</summary>
    public Bounds Mown { get; private set; } = Bounds.Empty;

    /// <summary>Around all tracks in soft ground.</summary>
    public Bounds Tracks { get; private set; } = Bounds.Empty;

    public static GroundMarks Of(GameWorld world) => world.Find<GroundMarks>() ?? world.AddModule(new GroundMarks());

    public void Mow(Vector3 place) => Mown = Mown.Include(Around(place));

    public void Track(Vector3 place) => Tracks = Tracks.Include(Around(place));

    public void ForgetMown() => Mown = Bounds.Empty;

    public void ForgetTracks() => Tracks = Bounds.Empty;

    private static Bounds Around(Vector3 place) => Bounds.FromCenter(place, new Vector3(Reach * 2));
}

/// <summary>A material of the ground in the variants that marks ask for.</summary>
internal sealed class MarkedGround(Material plain)
{
    private readonly Material mown = plain.Copy().SetKeyword("MOWN");
    private readonly Material tracked = plain.Copy().SetKeyword("MOWN").SetKeyword("TRACKS");

    public Material Plain => plain;

    public Material For(GroundMarks marks, in Bounds land) =>
        marks.Tracks.Intersects(land) ? tracked : marks.Mown.Intersects(land) ? mown : plain;
}
