using Engine.Content;
using Engine.Graphics;
using Kestrun.Whirlix.UpgradeableParts;

namespace Kestrun.Whirlix.Fx;

/// <summary>What trails the spin of a whirlix: copies of one mesh that joins its parts, so that each costs few draws.</summary>
/// <param name="Mesh">As the model turns.</param>
/// <param name="Copies">The materials of each, as each has a strength of its own. The first is farthest behind.</param>
internal sealed record SpinTrail(Mesh Mesh, Material[][] Copies)
{
    private static readonly ShaderProperty BaseColor = "_BaseColor";
    private static readonly ShaderProperty BaseMap = "_BaseMap";

    /// <summary>New parts come in scenes that must not stutter, so another thread joins them.</summary>
    /// <returns>Null if no part trails any.</returns>
    public static async Task<SpinTrail?> MakeAsync(UpgradeableShellVisuals shell, Transform model, SpinGhostsSettings settings)
    {
        var template = FindTemplate(shell.World, settings.BlurMaterialTemplate);
        Matrix4x4.Invert(model.LocalToWorld, out var toModel);
        var looks = new List<Material>();
        var parts = PartsOf(shell, settings)
            .ConvertAll(part => (part.Mesh!, part.Materials.Select(look => ShareLook(look, looks)).ToArray(), part.Transform.LocalToWorld * toModel));
        var (mesh, materials) = await Task.Run(() => Join(parts, settings.SubMaterialIndex));
        if (materials.Count == 0)
            return null;

        Material[][] copies = [.. Enumerable.Range(0, settings.Samples).Select(_ => materials.ConvertAll(part => LookOf(part, template)).ToArray())];
        return new SpinTrail(mesh, copies);
    }

    private static List<MeshRenderer> PartsOf(UpgradeableShellVisuals shell, SpinGhostsSettings settings)
    {
        var slots = settings.SlotWhitelist.Count > 0 ? settings.SlotWhitelist : Enum.GetValues<SpinnerPartSlotKind>();
        return [.. slots.Select(slot => shell.FindPart(slot.ToString())).OfType<Transform>()
            .SelectMany(static part => part.Object.GetAllInChildren<MeshRenderer>())
            .Where(part => settings.IsCoarse ? part.ShadowCasting == ShadowCasting.ShadowsOnly : part.IsSeen && IsCoarsest(part))];
    }

    /// <summary>Nobody sees more of a faint copy.</summary>
    private static bool IsCoarsest(MeshRenderer part) =>
        part.Object.GetInParents<LodGroup>() is not { Levels: [.., var last] } || last.Renderers.Contains(part);

    private static (Mesh Mesh, List<Material> Materials) Join(List<(Mesh Mesh, Material[] Materials, Matrix4x4 Place)> parts, int? only)
    {
        var joined = new MeshJoiner();
        foreach (var (part, materials, place) in parts)
        {
            var turn = Quaternion.CreateFromRotationMatrix(place);
            joined.Add(part, materials, corner => (Vector3.Transform(corner, place), turn), only);
        }

        return (joined.Build("Spin ghost"), [.. joined.Materials]);
    }

    /// <summary>How much something shines or glows is hardly seen in a faint copy, but each material would be one more draw.</summary>
    private static Material ShareLook(Material part, List<Material> looks)
    {
        if (looks.Find(look => look.Shader == part.Shader && look.GetColor(BaseColor) == part.GetColor(BaseColor)
            && look.GetTexture(BaseMap) == part.GetTexture(BaseMap)) is { } known)
            return known;

        looks.Add(part);
        return part;
    }

    /// <summary>Highlights don't turn with a part, so its copies have none.</summary>
    private static Material LookOf(Material part, Material? template) =>
        (template?.Copy().Set(BaseColor, part.GetColor(BaseColor)) ?? part.Copy().SetKeyword("GLOSSY", on: false)).MakeTransparent();

    private static Material? FindTemplate(GameWorld world, string? name)
    {
        if (name is null)
            return null;

        var content = world.Get<ContentStore>();
        if (content.Has<Material>(name))
            return content.Load<Material>(name);

        GameLog.Warning($"[SpinGhosts] There is no material '{name}'; the copies look like their parts.");
        return null;
    }
}
