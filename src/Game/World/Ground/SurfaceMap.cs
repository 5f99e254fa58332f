using Engine.Content;
using Engine.Graphics;
using Game.World.Courses;
using Kestrun.Whirlix.Surface;
using Scriptables;

namespace Game.World.Ground;

/// <summary>Tells what a <see cref="SurfacePictures"/> has at each place.</summary>
internal sealed class SurfaceMap
{
    /// <summary>As in 2048 x 2048. It stays in memory as long as the level.</summary>
    private const int MostPixels = 1 << 22;

    private readonly SurfacePictures painting;
    private readonly Texture2D[] pictures;

    /// <summary>Of each layer; unknown for one that counts for nothing.</summary>
    private readonly WhirlixSurfaceType[] surfaces;

    private SurfaceMap(SurfacePictures painting, WhirlixSurfaceLayerMappingSO mapping, ContentIndex files)
    {
        this.painting = painting;
        pictures = [.. painting.Pictures.Select((picture, i) => ReadPicture(files, SurfacePictures.FileName(picture), $"painting.pictures[{i}]"))];
        surfaces = [.. Enumerable.Range(0, painting.LayerCount).Select(i => mapping.TypeForLayer(i, painting.LayerTextures.ElementAtOrDefault(i)))];
        // Paint programs fill the alpha of a picture on which nothing was rubbed out. Nobody has painted that.
        for (var i = 0; i < pictures.Length; i++)
        {
            if (IsOpaque(pictures[i]))
                surfaces[(i * 4) + 3] = WhirlixSurfaceType.Unknown;
        }
    }

    /// <summary>Null for a level without one. Slips are a <see cref="ContentException"/> that names the field.</summary>
    public static SurfaceMap? Of(CourseData data, SettingsStore settings, ContentIndex files)
    {
        if (data.Painting is not { } painting)
            return null;

        var mapping = painting.SurfaceLayerMapping ?? WhirlixSurfaceLayerMappingSO.PathOf(data.Name, settings);
        if (settings.Get<GameSetttingsSO>().ShowSurfaceDebugOverlay)
            GameLog.Info($"[SurfaceLayerMapping] levelChange terrain={data.Name} mapping={mapping}");

        return new SurfaceMap(painting, settings.Get<WhirlixSurfaceLayerMappingSO>(mapping), files);
    }

    /// <summary>Always what the file holds now, since designers paint while the game runs.</summary>
    /// <param name="field">That names it in the level's file.</param>
    public static Texture2D ReadPicture(ContentIndex files, string name, string field)
    {
        if (files.Find(name) is not { } file)
            throw CourseChecks.Fault(field, $"needs the file '{name}', which is missing.");

        try
        {
            return TextureFile.Read(file, MostPixels);
        }
        catch (Exception exception) when (exception is InvalidDataException or IOException or UnauthorizedAccessException)
        {
            throw CourseChecks.Fault(field, $"can't use '{name}': {exception.Message}");
        }
    }

    /// <summary>Whether the pictures reach within so many metres of a place.</summary>
    public bool IsNear(float x, float z, float reach) =>
        x > painting.FromX - reach && x < painting.ToX + reach && z > painting.FromZ - reach && z < painting.ToZ + reach;

    /// <summary>Lays what is painted at a place over the ground that is there.</summary>
    public void Cover(ref WhirlixSurfaceWeightSet ground, float x, float z)
    {
        if (!IsNear(x, z, 0))
            return;

        var place = new Vector2(
            (x - painting.FromX) / (painting.ToX - painting.FromX), (painting.ToZ - z) / (painting.ToZ - painting.FromZ));
        var layers = default(WhirlixSurfaceWeightSet);
        var (heaviest, most) = (WhirlixSurfaceType.Unknown, 0f);
        for (var i = 0; i < surfaces.Length; i += 4)
        {
            var weights = Sample(pictures[i / 4], place);
            for (var channel = 0; channel < 4; channel++)
            {
                var surface = surfaces[i + channel];
                if (surface == WhirlixSurfaceType.Unknown)
                    continue;

                layers.Add(surface, weights[channel]);
                if (weights[channel] > most)
                    (heaviest, most) = (surface, weights[channel]);
            }
        }

        if (most > 0)
            ground.Paint(layers, heaviest, most);
    }

    /// <summary>Between the middles of four pixels.</summary>
    private static Vector4 Sample(Texture2D picture, Vector2 place)
    {
        var (x, y) = (place.X * (picture.Width - 1), place.Y * (picture.Height - 1));
        var (left, top) = ((int)x, (int)y);
        var (right, bottom) = (Math.Min(left + 1, picture.Width - 1), Math.Min(top + 1, picture.Height - 1));
        return Vector4.Lerp(
            Vector4.Lerp(Pixel(left, top), Pixel(right, top), x - left),
            Vector4.Lerp(Pixel(left, bottom), Pixel(right, bottom), x - left),
            y - top);

        Vector4 Pixel(int column, int row)
        {
            var pixel = picture.GetPixel(column, row);
            return new Vector4(pixel.R, pixel.G, pixel.B, pixel.A) / 255;
        }
    }

    private static bool IsOpaque(Texture2D picture)
    {
        var pixels = picture.Pixels;
        for (var i = 3; i < pixels.Length; i += 4)
        {
            if (pixels[i] < 255)
                return false;
        }

        return true;
    }
}
