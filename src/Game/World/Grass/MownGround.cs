using Engine.Graphics;

namespace Game.World.Grass;

/// <summary>
/// Tells the ground's shader where grass was mown, by a picture of the land around the latest place. The picture repeats
/// endlessly over the world; whatever comes into view at one end of it replaces what was left behind at the other.
/// </summary>
internal sealed class MownGround
{
    private const int Side = 256;
    private const int Step = Side / 4;
    private const float PixelsPerMetre = 4;
    private const float Radius = 0.32f;

    private static readonly byte[] Untouched = new byte[Side * Side];
    private static readonly ShaderProperty Map = "_MownMap";
    private static readonly ShaderProperty Area = "_MownArea";

    private readonly Texture2D picture = new(Side, Side, TextureFormat.R8, mipmaps: false);
    private readonly ShaderValues globals;
    private int left;
    private int near;

    public MownGround(GameWorld world)
    {
        globals = RenderScene.Of(world).Globals;
        globals.Set(Map, picture);
        Tell();
    }

    /// <summary>Marks the surroundings of a tuft that was cut.</summary>
    public void Mow(Vector3 tuft)
    {
        var (x, z) = (tuft.X * PixelsPerMetre, tuft.Z * PixelsPerMetre);
        Reach((int)x, (int)z);
        const int reach = (int)(Radius * PixelsPerMetre) + 1;
        for (var row = (int)z - reach; row <= (int)z + reach; row++)
        {
            for (var column = (int)x - reach; column <= (int)x + reach; column++)
            {
                var away = new Vector2(column + 0.5f - x, row + 0.5f - z).Length() / PixelsPerMetre;
                Mark(column & (Side - 1), row & (Side - 1), (byte)(255 * Numbers.SmoothStep(Radius, Radius * 0.5f, away)));
            }
        }
    }

    public void Clear() => picture.Update(new PixelRect(0, 0, Side, Side), Untouched);

    private void Mark(int column, int row, byte value)
    {
        if (picture.Pixels[(row * Side) + column] < value)
            picture.Update(new PixelRect(column, row, 1, 1), [value]);
    }

    private void Reach(int x, int z)
    {
        var (oldLeft, oldNear) = (left, near);
        for (; x < left + Step; left -= Step)
            Forget(new PixelRect((left - Step) & (Side - 1), 0, Step, Side));

        for (; x >= left + Side - Step; left += Step)
            Forget(new PixelRect(left & (Side - 1), 0, Step, Side));

        for (; z < near + Step; near -= Step)
            Forget(new PixelRect(0, (near - Step) & (Side - 1), Side, Step));

        for (; z >= near + Side - Step; near += Step)
            Forget(new PixelRect(0, near & (Side - 1), Side, Step));

        if ((oldLeft, oldNear) != (left, near))
            Tell();
    }

    private void Forget(PixelRect area) => picture.Update(area, Untouched.AsSpan(0, area.Width * area.Height));

    /// <summary>Middle and half side of the land in the picture, and how often the picture repeats on a metre.</summary>
    private void Tell()
    {
        var middle = new Vector2(left + (Side / 2), near + (Side / 2)) / PixelsPerMetre;
        globals.Set(Area, new Vector4(middle, ((Side / 2) - 1) / PixelsPerMetre, PixelsPerMetre / Side));
    }
}
