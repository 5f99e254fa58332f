using Engine.Graphics;

namespace Kestrun.Whirlix;

/// <summary>The soft shadow below the launcher. It stays on the ground when the launcher rises, and gets fainter.</summary>
public sealed class LauncherShadow : Component, ILateUpdate
{
    /// <summary>Above the road, or both would flicker.</summary>
    private const float Height = 0.05f;

    /// <summary>From this height on the launcher no longer darkens the ground.</summary>
    private const float VanishHeight = 1;

    private float rise = float.NaN;

    public required SpriteRenderer Shadow { get; init; }

    private Transform Launcher => Transform.Parent!;

    public void LateUpdate()
    {
        if (rise == Launcher.LocalPosition.Y)
            return;

        rise = Launcher.LocalPosition.Y;
        Transform.LocalPosition = new Vector3(0, Height - rise, 0);
        Shadow.Color = Color.White with { A = Numbers.Clamp01(1 - (rise / VanishHeight)) };
    }
}
