using System.Runtime.InteropServices;
using Engine.Graphics;
using Game.World.Ground;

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

    /// <summary>So many pixels to all sides of a tuft are marked.</summary>
    private const int Spread = (int)(Radius * PixelsPerMetre) + 1;

    private static readonly ShaderProperty Map = "_MownMap";
    private static readonly ShaderProperty Area = "_MownArea";

    private readonly Texture2D picture = new(Side, Side, TextureFormat.R8, mipmaps: false);

    /// <summary>What doesn't grow back.</summary>
    private readonly byte[] mown = new byte[Side * Side];
    private readonly byte[] shown = new byte[Side * Side];
    private readonly ShaderValues globals;
    private readonly GroundMarks marks;
    private bool isOld;
    private int left;
    private int near;

    public MownGround(GameWorld world)
    {
        (globals, marks) = (RenderScene.Of(world).Globals, GroundMarks.Of(world));
        globals.Set(Map, picture);
        Tell();
    }

    /// <summary>Marks the surroundings of a tuft that was cut.</summary>
    public void Mow(in CutTuft tuft)
    {
        marks.Mow(tuft.Position);
        Reach((int)(tuft.Position.X * PixelsPerMetre), (int)(tuft.Position.Z * PixelsPerMetre));
        if (tuft.Kind.RegrowSeconds >= 0)
            return;

        Mark(mown, tuft.Position, 1);
        isOld = true;
    }

    /// <summary>Brings the picture up to date.</summary>
    /// <param name="low">Tufts that grow back. The ground turns back with them.</param>
    public void Show(List<CutTuft> low)
    {
        if (!isOld && low.Count == 0)
            return;

        mown.CopyTo(shown, 0);
        foreach (ref readonly var tuft in CollectionsMarshal.AsSpan(low))
        {
            var (column, row) = ((int)(tuft.Position.X * PixelsPerMetre) - left, (int)(tuft.Position.Z * PixelsPerMetre) - near);
            if (column is >= Spread and < Side - Spread && row is >= Spread and < Side - Spread)
                Mark(shown, tuft.Position, tuft.Share);
        }

        picture.Update(new PixelRect(0, 0, Side, Side), shown);
        isOld = low.Count > 0;
    }

    public void Clear()
    {
        marks.ForgetMown();
        Array.Clear(mown);
        picture.Update(new PixelRect(0, 0, Side, Side), mown);
        isOld = false;
    }

    private static void Mark(byte[] pixels, Vector3 tuft, float strength)
    {
        var (x, z) = (tuft.X * PixelsPerMetre, tuft.Z * PixelsPerMetre);
        for (var row = (int)z - Spread; row <= (int)z + Spread; row++)
        {
            for (var column = (int)x - Spread; column <= (int)x + Spread; column++)
            {
                var away = new Vector2(column + 0.5f - x, row + 0.5f - z).Length() / PixelsPerMetre;
                ref var pixel = ref pixels[((row & (Side - 1)) * Side) + (column & (Side - 1))];
                pixel = Math.Max(pixel, (byte)(255 * strength * Numbers.SmoothStep(Radius, Radius * 0.5f, away)));
            }
        }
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

    private void Forget(PixelRect area)
    {
        for (var row = area.Y; row < area.Top; row++)
            mown.AsSpan((row * Side) + area.X, area.Width).Clear();

        isOld = true;
    }

    /// <summary>Middle and half side of the land in the picture, and how often the picture repeats on a metre.</summary>
    private void Tell()
    {
        var middle = new Vector2(left + (Side / 2), near + (Side / 2)) / PixelsPerMetre;
        globals.Set(Area, new Vector4(middle, ((Side / 2) - 1) / PixelsPerMetre, PixelsPerMetre / Side));
    }
}
