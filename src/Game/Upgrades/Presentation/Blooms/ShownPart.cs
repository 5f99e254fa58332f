using Engine.Graphics;

namespace Kestrun.Whirlix.UpgradePresentation;

/// <summary>A part of a device that moves in full view. Places are those of its slot.</summary>
internal sealed class ShownPart
{
    private readonly Quaternion restRotation;

    /// <param name="model">At rest in its slot.</param>
    public ShownPart(int slotIndex, Transform model)
    {
        (SlotIndex, Model, Rest, Open) = (slotIndex, model, model.LocalPosition, model.LocalPosition);
        restRotation = model.LocalRotation;
        var bounds = Bounds.Empty;
        foreach (var renderer in model.Object.GetAllInChildren<MeshRenderer>(includeInactive: true))
            bounds = bounds.Include(renderer.Bounds);

        // The device may still crouch.
        var tall = Slot.LossyScale.Y;
        Reach = ((bounds.Min.Y - model.Position.Y) / tall, (bounds.Max.Y - model.Position.Y) / tall);
        HoldDetail(true);
    }

    /// <summary>Of its row in the profile.</summary>
    public int SlotIndex { get; }

    public Transform Model { get; }

    public Vector3 Rest { get; }

    /// <summary>From its middle down and up.</summary>
    public (float Down, float Up) Reach { get; }

    /// <summary>Where it floats while the device is open.</summary>
    public Vector3 Open { get; set; }

    /// <summary>How far the open device holds it from its place, in the world.</summary>
    public Vector3 Way => WorldPlace(Open) - WorldPlace(Rest);

    private Transform Slot => Model.Parent!;

    /// <summary>A place in the slot, moved through the world.</summary>
    public Vector3 Offset(Vector3 place, Vector3 way) => Slot.InverseTransformPoint(Slot.TransformPoint(place) + way);

    public Vector3 WorldPlace(Vector3 place) => Slot.TransformPoint(place);

    public void StandStill(Vector3 at) => Model.SetLocalPose(at, restRotation);

    /// <summary>Back in its slot as if nothing had happened.</summary>
    public void Settle()
    {
        if (!Model.Object.Exists())
            return;

        StandStill(Rest);
        Model.LocalScale = Vector3.One;
        HoldDetail(false);
    }

    /// <summary>In full view, growing and shrinking must not change its detail.</summary>
    private void HoldDetail(bool holds)
    {
        foreach (var group in Model.Object.GetAllInChildren<LodGroup>(includeInactive: true))
            group.HoldsFinest = holds;
    }
}
