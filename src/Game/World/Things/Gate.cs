using Engine.Physics;
using Game.World.LandShape;
using Game.World.Things;
using Kestrun.Whirlix;
using QL.Haptic;
using QL.Sound;

namespace Environment.Props;

/// <summary>The way between two cones of a <see cref="GateRow"/>.</summary>
/// <param name="Passed">Shared by its row.</param>
/// <param name="Number">In its row, from 0.</param>
/// <param name="Width">From cone to cone.</param>
internal sealed record Gate(PassedGates Passed, int Number, float Width) : CourseThing
{
    private const float ConeWidth = 0.75f;
    private const float Height = 2;

    /// <summary>The fastest whirlix must not step over it.</summary>
    private const float Depth = 2;

    public override void Build(SceneObject target, CourseLand land)
    {
        var size = new Vector3(MathF.Max(Width - ConeWidth, ConeWidth), Height, Depth);
        target.Add(new BoxCollider { IsTrigger = true, Center = new Vector3(0, Height / 2, 0), Size = size });
        target.Add(new GateTrigger(Passed, Number));
        PropEffects.Of(target.World);
    }
}

/// <summary>How many gates of a row a run has taken without leaving one out.</summary>
internal sealed class PassedGates(int count)
{
    private int next;

    /// <returns>Whether it completes the row.</returns>
    public bool Pass(int number)
    {
        if (next == 0)
            CurrentWhirlix.Instance.RunReset += BeginAnew;

        next = number == 0 || number == next ? number + 1 : 0;
        if (next == 0)
            BeginAnew();

        return next == count;
    }

    private void BeginAnew()
    {
        CurrentWhirlix.Instance.RunReset -= BeginAnew;
        next = 0;
    }
}

/// <summary>Cheers whoever has come through a whole row, with stars that fly along.</summary>
internal sealed class GateTrigger(PassedGates passed, int number) : Component, ITriggerListener
{
    private const int Stars = 26;

    public void TriggerEntered(Collider own, Collider other)
    {
        if (other.Body?.Object.Get<WhirlixController>() is not { } whirlix || !whirlix.Phase.IsMoving() || !passed.Pass(number))
            return;

        HapticService.PlayPreset(HapticPresetId.RampJumpMedium);
        SoundService.Play(SoundPresetId.Achieved);
        PropEffects.Of(World).Stars.EmitAt(whirlix.Center, Stars, whirlix.Velocity);
    }
}
