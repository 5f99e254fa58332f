using Engine.Physics;
using Kestrun.Whirlix.UpgradeableParts;

namespace Kestrun.Whirlix;

/// <summary>
/// How a model is made of parts: each object in a "Slot_…" is one piece, except the effects called "PartFx_…", and so is
/// whatever carries a collider.
/// </summary>
public static class PartsHierarchy
{
    /// <summary>What belongs to a slot whatever part it holds.</summary>
    public static bool IsEffect(SceneObject inSlot) => inSlot.Name.StartsWith("PartFx_", StringComparison.Ordinal);

    /// <summary>What flies off when the model breaks. Parts that are switched off stay where they are.</summary>
    public static IReadOnlyCollection<SceneObject> FindPieces(Transform root)
    {
        var pieces = new HashSet<SceneObject>();
        AddFromSlots(root, pieces);
        foreach (var collider in root.Object.GetAllInChildren<Collider>())
        {
            if (!collider.IsTrigger)
                pieces.Add(PieceAbove(collider.Transform, root));
        }

        pieces.Remove(root.Object);

        return pieces;
    }

    private static void AddFromSlots(Transform parent, HashSet<SceneObject> pieces)
    {
        foreach (var child in parent.Children)
        {
            if (IsSlot(child))
                pieces.UnionWith(child.Children.Select(part => part.Object).Where(IsPiece));
            else
                AddFromSlots(child, pieces);
        }
    }

    private static bool IsPiece(SceneObject part) =>
        part.Exists() && part.IsActive && !IsEffect(part);

    private static SceneObject PieceAbove(Transform part, Transform root)
    {
        while (part != root && part.Parent is { } parent && parent != root && !IsSlot(parent))
            part = parent;

        return part.Object;
    }

    private static bool IsSlot(Transform at) => UpgradeablePartSlotNames.TryParseSlotObjectName(at.Object.Name, out _);
}
