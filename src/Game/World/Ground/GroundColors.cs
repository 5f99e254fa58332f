using Kestrun.Whirlix.Surface;

namespace Game.World.Ground;

/// <summary>
/// The colours of what flies up from the ground of the level: grass that was just cut, dust, powder. They are those of the land
/// at the very place, with its patches and the shadows of its clouds. Without a level it is a plain meadow.
/// </summary>
public sealed class GroundColors(GameWorld world)
{
    private static readonly CoursePalette Plain = new();

    private LevelCourse? course;

    /// <summary>Whatever lies there, road or land.</summary>
    public Color At(Vector3 place) =>
        FindCourse() is { } level && level.WeightsAt(place).WeightOf(WhirlixSurfaceType.Asphalt) < 0.5f
            ? level.Picture.ColorAt(place.X, place.Z)
            : At(place, WhirlixSurfaceType.Asphalt);

    /// <param name="surface">What is thrown up there, since several grounds may meet.</param>
    public Color At(Vector3 place, WhirlixSurfaceType surface)
    {
        var palette = FindCourse()?.Palette ?? Plain;
        if (surface.IsAsphaltFamily())
            return palette.Road;

        // A puddle on the road, say, isn't part of the land and has its plain colour. Rock is, wherever it shows through snow or grass.
        // Snow flies up into the light, however dark the slope is on which it lay.
        var look = palette.LookOf(surface);
        var share = surface switch { WhirlixSurfaceType.Rock => 0, WhirlixSurfaceType.Snow => 1, _ => 0.5f };
        var ground = course is not null && course.Surfaces.LandAt(place.X, place.Z).WeightOf(surface) > share
            ? course.Picture.ColorAt(place.X, place.Z)
            : Color.Lerp(look.Tone, look.OtherTone, 0.5f);
        return surface == WhirlixSurfaceType.Grass ? OfClippings(ground) : ground;
    }

    /// <summary>Cut grass shows its light inside. So does the mown ground, for which <c>greens.glsl</c> says the same.</summary>
    /// <param name="land">The colour of the ground on which it grew.</param>
    public static Color OfClippings(Color land)
    {
        var light = land.ToLinear();
        return Color.FromLinear(light + (new Vector4(0.43f, 0.42f, 0.08f, 0) * light.Y));
    }

    private LevelCourse? FindCourse()
    {
        if (!course.Exists())
            course = world.FindFirst<LevelCourse>();

        return course;
    }
}
