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

    private readonly RunFlagSettings settings;
    private readonly SceneObject flag;
    private readonly List<Renderer> cloth;
    private Vector3 foot;
    private Quaternion facing;
    private Tween? swing;

    public DistanceFlag(Transform parent, RunFlagSettings settings)
    {
        this.settings = settings;
        flag = parent.Object.World.Get<ContentStore>().Load<Model>(Model).Instantiate(parent, active: false);
        cloth = [.. flag.GetAllInChildren<Renderer>(includeInactive: true)
            .Where(static part => part.Material?.Name.StartsWith("Mat_Flag", StringComparison.Ordinal) == true)];
    }

    /// <summary>Of its foot on the ground; null while it stands nowhere.</summary>
    public Vector3? Place => flag.IsActiveSelf ? foot : null;

    /// <param name="color">Of its cloth.</param>
    public void Paint(Color color)
    {
        foreach (var part in cloth)
            part.Overrides.Set("_BaseColor", color);
    }

    public void Stand(Vector3 place, Quaternion rotation)
    {
        swing?.Kill();
        (foot, facing) = (place, rotation);
        Pitch(settings.PlantEndPitchDeg);
        flag.IsActiveSelf = true;
    }

    /// <param name="planted">Called when it stands.</param>
    public void Plant(Vector3 place, Quaternion rotation, Action planted)
    {
        Stand(place, rotation);
        swing = flag.World.Get<Tweens>()
            .Value(settings.PlantStartPitchDeg, settings.PlantEndPitchDeg, settings.PlantAnimationDuration, Pitch)
            .WithEase(settings.PlantEase).LinkedTo(flag).OnComplete(planted);
    }

    /// <summary>A flag that stands takes new settings at once, one that swings up ends its way as it began.</summary>
    public void Refresh()
    {
        if (swing is not { IsAlive: true })
            Pitch(settings.PlantEndPitchDeg);
    }

    public void Hide()
    {
        swing?.Kill();
        flag.IsActiveSelf = false;
    }

    private void Pitch(float degrees) => flag.Transform.SetPose(
        foot + new Vector3(0, settings.GroundContactFineTuneMeters, 0), facing * Rotations.FromEuler(0, 0, degrees));
}
