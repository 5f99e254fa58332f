using Engine.Graphics;

namespace Kestrun.Whirlix.UpgradePresentation;

/// <summary>A part of a device that opens. Places are those of its slot.</summary>
internal sealed class BloomPart
{
    private readonly Vector3 restPosition;
    private readonly Quaternion restRotation;

    /// <param name="model">At rest in its slot.</param>
    public BloomPart(int slotIndex, Transform model)
    {
        (SlotIndex, Model, Open) = (slotIndex, model, model.LocalPosition);
        (restPosition, restRotation) = (model.LocalPosition, model.LocalRotation);
    }

    /// <summary>Of its row in the profile.</summary>
    public int SlotIndex { get; }

    public Transform Model { get; }

    public Vector3 Rest => restPosition;

    /// <summary>Where it floats while the device is open.</summary>
    public Vector3 Open { get; set; }

    private Transform Slot => Model.Parent!;

    /// <summary>A place in the slot, moved through the world.</summary>
    public Vector3 Offset(Vector3 place, Vector3 way) => Slot.InverseTransformPoint(Slot.TransformPoint(place) + way);

    public Vector3 WorldPlace(Vector3 place) => Slot.TransformPoint(place);

    /// <summary>In full view, growing and shrinking must not change its detail.</summary>
    public void HoldDetail(bool holds)
    {
        foreach (var group in Model.Object.GetAllInChildren<LodGroup>(includeInactive: true))
            group.HoldsFinest = holds;
    }

    public void StandStill(Vector3 at) => Model.SetLocalPose(at, restRotation);
}
