using Kestrun.Whirlix;

namespace QL.Sound;

/// <summary>Lets one hear how the whirlix comes onto a rail, or knocks against one.</summary>
public sealed class RailSounds : Component
{
    private WhirlixController whirlix = null!;

    protected override void OnCreated() => whirlix = Object.RequireInParents<WhirlixController>();

    protected override void OnEnabled()
    {
        whirlix.Rail.Arrived += Arrive;
        whirlix.Bumper.Knocked += Knock;
    }

    protected override void OnDisabled()
    {
        whirlix.Rail.Arrived -= Arrive;
        whirlix.Bumper.Knocked -= Knock;
    }

    private static void Arrive() => SoundService.Play(SoundPresetId.RailEnter);

    private static void Knock() => SoundService.Play(SoundPresetId.ConeKnock);
}
