/*
 * Stands the flag model beside the road and gives its cloth a dyed material, kept by loaded
 * material and colour, so another flag of the same colour adds no new one.
 */
using System.Collections.Concurrent;
using System.Runtime.CompilerServices;
using Engine.Content;
using Engine.Graphics;
using Game.World.LandShape;

namespace Game.World.Things;

/// <summary>A flag beside the road, in any colour.</summary>
public sealed record Flag : CourseThing
{
    private const string Model = "props/Flag";

    /// <summary>All flags of a colour share their material, and are drawn at once.</summary>
    private static readonly ConditionalWeakTable<Material, ConcurrentDictionary<Color, Material>> Dyed = [];

    public Color Cloth { get; init; } = Color.FromHex("FF2D46");

    public override void Prepare(ContentStore content) => Hold(content.Load<Model>(Model));

    public override void Build(SceneObject target, CourseLand land)
    {
        target.World.Get<ContentStore>().Load<Model>(Model).AddTo(target);
        // Inactive parts are dyed too; parts with another material name keep theirs.
        foreach (var cloth in target.GetAllInChildren<Renderer>(includeInactive: true).Where(part => part.Material?.Name == "Mat_Flag"))
            cloth.Material = Dye(cloth.Material!);
    }

    /// <summary>
    /// The colour goes onto a copy, so white stays undyed for the next colour.
    /// </summary>
    private Material Dye(Material white) =>
        Dyed.GetOrCreateValue(white).GetOrAdd(Cloth, static (color, white) => white.Copy().Set("_BaseColor", color), white);
}
