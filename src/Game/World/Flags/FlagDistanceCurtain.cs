using Engine.Content;
using Engine.Graphics;
using Engine.Motion;
using Game.World.LandShape;
using Kestrun.Whirlix.Fx;

namespace Game.World;

/// <summary>A wall of light across the course, to be seen from afar and raced towards. It opens where the whirlix goes through.</summary>
/// <param name="material">Of the shader "curtain", which also tells how high it is.</param>
public sealed class FlagDistanceCurtain(CourseLand land, string material) : Component
{
    private static readonly ShaderProperty BaseColor = "_BaseColor";

    private RunFlagSettings settings = null!;
    private MeshRenderer curtain = null!;
    private WhirlixLevelEndWinWipe wipe = null!;

    /// <summary>Where it hangs and is still closed; null otherwise.</summary>
    public float? Z { get; private set; }

    /// <summary>The hole in it still grows.</summary>
    public bool IsOpening => wipe.IsPlaying;

    public void HangAt(float z)
    {
        curtain.Mesh = Build(z, curtain.Material!.GetFloat("_Height"));
        wipe.ResetWipe();
        Z = z;
    }

    /// <summary>Lets it appear softly instead of at once.</summary>
    public void FadeIn(float seconds)
    {
        var color = curtain.Material!.GetColor(BaseColor);
        World.Get<Tweens>().Value(0, color.A, seconds, alpha => curtain.Overrides.Set(BaseColor, color with { A = alpha })).LinkedTo(Object);
    }

    public void Open(Vector3 from)
    {
        wipe.Play(from);
        Z = null;
    }

    public void TakeDown()
    {
        wipe.Stop();
        curtain.Enabled = false;
        Z = null;
    }

    protected override void OnCreated()
    {
        settings = World.Settings<RunFlagSettings>();
        curtain = Object.Add(new MeshRenderer
        {
            Material = World.Get<ContentStore>().Load<Material>(material), ShadowCasting = ShadowCasting.Off,
            ReceivesShadows = false, Enabled = false,
        });
        wipe = Object.Add(new WhirlixLevelEndWinWipe(curtain));
    }

    /// <summary>A strip that follows the ground: uv 0 to 1 from left to right, and from the ground up.</summary>
    private Mesh Build(float z, float height)
    {
        var halfWidth = settings.CurtainMaxHalfWidthMeters;
        var columns = (int)MathF.Ceiling(2 * halfWidth / settings.CurtainSegmentSpacingMeters) + 1;
        var (positions, uv, indices) = (new Vector3[columns * 2], new Vector2[columns * 2], new List<int>());
        for (var i = 0; i < columns; i++)
        {
            var part = i / (columns - 1f);
            var x = land.Line.At(z).X + (halfWidth * ((2 * part) - 1));
            var foot = new Vector3(x, land.Surface(x, z), z);
            (positions[2 * i], positions[(2 * i) + 1]) = (foot, foot + new Vector3(0, height, 0));
            (uv[2 * i], uv[(2 * i) + 1]) = (new Vector2(part, 0), new Vector2(part, 1));
            if (i > 0)
                indices.AddRange([(2 * i) - 2, (2 * i) - 1, 2 * i, 2 * i, (2 * i) - 1, (2 * i) + 1]);
        }

        var mesh = new Mesh("FlagDistanceCurtainMesh") { Positions = positions, Uv = uv };
        mesh.SetTriangles([.. indices]);
        mesh.RecalculateNormals();
        return mesh;
    }
}
