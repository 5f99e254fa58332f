using Engine.Content;
using Engine.Graphics;
using Engine.Motion;

namespace Game.World;

/// <summary>A flag that marks how far a run has come. It swings up out of the ground.</summary>
internal sealed class DistanceFlag
{
    /// <summary>Of the cloth's middle above the foot.</summary>
    public const float ClothHeight = 3.2f;

    private const string Model = "props/RunFlag";
    private const float PlantSeconds = 0.65f;
    private const float PlantStartDegrees = -180;

    private readonly SceneObject flag;
    private Tween? swing;

    public DistanceFlag(Transform parent, Color cloth)
    {
        flag = parent.Object.World.Get<ContentStore>().Load<Model>(Model).Instantiate(parent, active: false);
        foreach (var part in flag.GetAllInChildren<Renderer>(includeInactive: true))
        {
            if (part.Material?.Name.StartsWith("Mat_Flag", StringComparison.Ordinal) == true)
                part.Overrides.Set("_BaseColor", cloth);
        }
    }

    /// <summary>Of its foot; null while it stands nowhere.</summary>
    public Vector3? Place => flag.IsActiveSelf ? flag.Transform.Position : null;

    public void Stand(Vector3 place, Quaternion rotation)
    {
        swing?.Kill();
        flag.Transform.SetPose(place, rotation);
        flag.IsActiveSelf = true;
    }

    /// <param name="planted">Called when it stands.</param>
    public void Plant(Vector3 place, Quaternion rotation, Action planted)
    {
        Stand(place, rotation);
        swing = flag.World.Get<Tweens>()
            .Value(PlantStartDegrees, 0, PlantSeconds, degrees => flag.Transform.Rotation = rotation * Rotations.FromEuler(0, 0, degrees))
            .WithEase(Ease.InOutSine).LinkedTo(flag).OnComplete(planted);
    }

    public void Hide()
    {
        swing?.Kill();
        flag.IsActiveSelf = false;
    }
}
