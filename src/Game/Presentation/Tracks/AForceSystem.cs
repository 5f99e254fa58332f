using Engine.Graphics;
using Game.World.Ground;

namespace Kestrun.AForce;

/// <summary>
/// Tells the ground's shader where soft ground was run over, by a picture of the land around the whirlix. The picture repeats
/// endlessly over the world: what comes into view at one end of it replaces what was left behind at the other. Tracks fade there.
/// </summary>
public sealed class AForceSystem : IDisposable
{
    /// <summary>The picture moves on by such parts of its side, so that the whirlix stays in its inner half.</summary>
    public const int Steps = 4;

    /// <summary>Seconds between two times that all tracks fade a little.</summary>
    private const float FadeEvery = 0.1f;

    /// <summary>The unit of heights in the picture, in metres.</summary>
    private const float HeightUnit = 0.1f;

    private static readonly ShaderProperty Map = "_AForceTrailRT";
    private static readonly ShaderProperty DugMap = "_AForceDugRT";
    private static readonly ShaderProperty Middle = "_AForceCamPos";
    private static readonly ShaderProperty HalfSide = "_AForceOrthoSize";
    private static readonly ShaderProperty Paint = "_StampColor";
    private static readonly ShaderProperty Softness = "_StampSoftness";
    private static readonly ShaderProperty Ends = "_StampEnds";
    private static readonly ShaderProperty Turn = "_StampTurn";
    private static readonly Mesh Square = MakeSquare();

    private readonly RenderScene scene;
    private readonly GroundMarks marks;

    // Fine steps of fading are lost in eight bits.
    private readonly RenderTarget picture;
    /// <summary>What the ground looks like where it is dug up. It matters only within tracks, so nothing there is ever wiped out.</summary>
    private readonly RenderTarget dug;
    private readonly Material dugStamp = new Material("track") { Cull = CullMode.None }.Set(Softness, 0);
    private readonly Material stamp = new Material("track") { Cull = CullMode.None }.MakeTransparent();
    private readonly Material fade = new Material("track") { Cull = CullMode.None }.MakeTransparent(BlendMode.Multiply).Set(Softness, 0);
    private readonly Material empty = new Material("track") { Cull = CullMode.None }.Set(Softness, 0).Set(Paint, Vector4.Zero);
    private (int X, int Z) corner;
    private float secondsSinceFade;
    private float secondsLeft;

    public AForceSystem(GameWorld world, AForceQualitySettings quality)
    {
        (scene, marks, Quality) = (RenderScene.Of(world), GroundMarks.Of(world), quality);
        picture = new RenderTarget(Quality.TextureSize, Quality.TextureSize, TextureFormat.Rgba16F, depth: false) { IsReadOften = true };
        dug = new RenderTarget(Quality.TextureSize / 2, Quality.TextureSize / 2, depth: false) { IsReadOften = true };
        stamp.Set(Softness, 1);
        // The first track comes in the middle of a run.
        scene.Uploads.Add(stamp);
        scene.Uploads.Add(dugStamp);
        ResetTrail();
    }

    public AForceQualitySettings Quality { get; }

    /// <summary>Red is dug up, green piled up, blue deep.</summary>
    public Texture TrailTexture => picture.Color;

    /// <summary>Where the land that it shows begins, in <see cref="Steps"/> since the middle of the world.</summary>
    public (int X, int Z) Corner => corner;

    /// <summary>Pieces of tracks since there were none.</summary>
    public int StampCount { get; private set; }

    /// <summary>Null while there are no tracks.</summary>
    public float? SecondsSinceStamp => secondsLeft > 0 ? LongestSeconds - secondsLeft : null;

    /// <summary>Until nothing can be seen of a track any more.</summary>
    private float LongestSeconds => Quality.TrailVisibleSeconds * 2;

    private float Step => Quality.Side / Steps;

    /// <summary>Draws a piece of a track. Pieces that join have no seam.</summary>
    public void Stamp(in TrackEnd from, in TrackEnd to, AForceSurfaceProfileSO profile)
    {
        Show(to.Place);
        marks.Track(from.Place);
        marks.Track(to.Place);
        secondsLeft = LongestSeconds;
        StampCount++;
        var turn = (to.Right - from.Right) * (profile.StampRadiusMeters * 2 / Quality.Side);
        stamp.Set(Paint, ShapeOf(profile))
            .Set(Ends, new Vector4(from.Strength, to.Strength, from.Waves % 1, to.Waves))
            .Set(Turn, new Vector4(turn.X, turn.Z, 0, 0));
        dugStamp.Set(Paint, LookOf(profile)).Set(Turn, new Vector4(turn.X, turn.Z, 0, 0));
        for (var x = -1; x <= 1; x++)
        {
            for (var z = -1; z <= 1; z++)
                StampCopy(from.Place, (to.Place - from.Place).Planar(), from.Right * profile.StampRadiusMeters, new Vector2(x, z));
        }
    }

    /// <summary>Lets the tracks vanish little by little.</summary>
    public void Fade(float delta)
    {
        if (secondsLeft <= 0)
            return;

        secondsLeft -= delta;
        secondsSinceFade += delta;
        if (secondsLeft <= 0)
        {
            ResetTrail();
        }
        else if (secondsSinceFade >= FadeEvery)
        {
            fade.Set(Paint, new Vector4(MathF.Exp(-secondsSinceFade / Quality.TrailVisibleSeconds)));
            scene.DrawInto(picture, fade);
            secondsSinceFade = 0;
        }
    }

    public void ResetTrail()
    {
        scene.DrawInto(picture, empty);
        (secondsLeft, secondsSinceFade, StampCount) = (0, 0, 0);
        // While there are no tracks, the ground's shader needn't look for any.
        scene.Globals.Set(HalfSide, 0);
        marks.ForgetTracks();
    }

    public void Dispose()
    {
        scene.Globals.Set(HalfSide, 0);
        marks.ForgetTracks();
        scene.Globals.Remove(Map);
        scene.Globals.Remove(DugMap);
        picture.Dispose();
        dug.Dispose();
    }

    /// <summary>How much is dug up, how high it is piled up, how deep the groove is, and how much of that its waves are.</summary>
    private static Vector4 ShapeOf(AForceSurfaceProfileSO profile) => new(
        profile.StampIntensity,
        profile.PileAmount * profile.PileHeight / HeightUnit,
        MathF.Min(profile.DigDepth, profile.ShellHeight) / HeightUnit,
        profile.ScratchAmount * profile.ScratchStrength);

    /// <summary>A tint, and how much of the grain is left.</summary>
    private static Vector4 LookOf(AForceSurfaceProfileSO profile) =>
        Vector4.Lerp(Vector4.One, profile.DigColor.ToLinear(), profile.DigBlend) with { W = 1 - profile.NormalFlatten };

    /// <summary>The picture is a torus: what leaves it at one side comes in at the other.</summary>
    private void StampCopy(Vector3 from, Vector3 along, Vector3 across, Vector2 shift)
    {
        var start = new Vector2(Numbers.Repeat(from.X / Quality.Side, 1), Numbers.Repeat(from.Z / Quality.Side, 1)) + shift;
        var reach = (along.Length() + across.Length()) / Quality.Side;
        if (start.X < -reach || start.X > 1 + reach || start.Y < -reach || start.Y > 1 + reach)
            return;

        var (ahead, aside) = (along * (2 / Quality.Side), across * (2 / Quality.Side));
        var toPicture = new Matrix4x4(
            aside.X, aside.Z, 0, 0,
            ahead.X, ahead.Z, 0, 0,
            0, 0, 1, 0,
            (start.X * 2) - 1, (start.Y * 2) - 1, 0, 1);
        scene.DrawInto(dug, dugStamp, Square, toPicture);
        scene.DrawInto(picture, stamp, Square, toPicture);
    }

    /// <summary>Brings a place into the picture's inner half.</summary>
    private void Show(Vector3 place)
    {
        var (x, z) = ((int)MathF.Floor(place.X / Step), (int)MathF.Floor(place.Z / Step));
        var old = corner;
        if (secondsLeft <= 0)
            corner = (x - 1, z - 1);

        for (; x < corner.X + 1; corner.X--)
            Forget(corner.X - 1, isColumn: true);

        for (; x > corner.X + Steps - 2; corner.X++)
            Forget(corner.X, isColumn: true);

        for (; z < corner.Z + 1; corner.Z--)
            Forget(corner.Z - 1, isColumn: false);

        for (; z > corner.Z + Steps - 2; corner.Z++)
            Forget(corner.Z, isColumn: false);

        if (old == corner && secondsLeft > 0)
            return;

        scene.Globals.Set(Map, picture.Color);
        scene.Globals.Set(DugMap, dug.Color);
        scene.Globals.Set(Middle, new Vector4(corner.X + (Steps / 2), 0, corner.Z + (Steps / 2), 0) * Step);
        scene.Globals.Set(HalfSide, Quality.Side / 2);
    }

    private void Forget(int strip, bool isColumn)
    {
        var middle = (((strip & (Steps - 1)) + 0.5f) * 2 / Steps) - 1;
        var toStrip = isColumn
            ? Matrix4x4.CreateScale(1f / Steps, 2, 1) * Matrix4x4.CreateTranslation(middle, -1, 0)
            : Matrix4x4.CreateScale(1, 2f / Steps, 1) * Matrix4x4.CreateTranslation(0, middle - (1f / Steps), 0);
        scene.DrawInto(picture, empty, Square, toStrip);
    }

    /// <summary>-1 to 1 across, 0 to 1 ahead.</summary>
    private static Mesh MakeSquare()
    {
        var square = new Mesh("Track")
        {
            Positions = [new(-1, 0, 0), new(-1, 1, 0), new(1, 1, 0), new(1, 0, 0)],
            Uv = [new(-1, 0), new(-1, 1), new(1, 1), new(1, 0)],
        };
        square.SetTriangles([0, 1, 2, 0, 2, 3]);
        return square;
    }
}

/// <summary>Where two pieces of a track join.</summary>
/// <param name="Right">To its right side, 1 m long.</param>
/// <param name="Strength">0 where the track begins or ends, up to 1.</param>
/// <param name="Waves">In its bottom, since the last joint and a part of one.</param>
public readonly record struct TrackEnd(Vector3 Place, Vector3 Right, float Strength, float Waves)
{
    private const float WavesPerMetre = 2.5f;

    public static TrackEnd Begin(Vector3 place, Vector3 way) => new(place, new Vector3(way.Z, 0, -way.X).NormalizedOrZero(), 0, 0);

    public TrackEnd Next(Vector3 place, Vector3 way, float strength) =>
        Begin(place, way) with { Strength = strength, Waves = (Waves % 1) + ((place - Place).Planar().Length() * WavesPerMetre) };
}
