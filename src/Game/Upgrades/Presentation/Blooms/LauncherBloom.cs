using Engine.Content;
using Engine.Motion;
using QL.Sound;

namespace Kestrun.Whirlix.UpgradePresentation;

/// <summary>
/// The launcher rises and draws in its bands; its parts spring to where the model has marks for them. New ones grow in their place.
/// </summary>
internal sealed class LauncherBloom(UpgradePresentationContext upgrade, PartChangePlan plan, LauncherBloomPresentationSettings settings)
    : Bloom(upgrade, plan, settings)
{
    private const string OpenMarkers = "BloomPresentation/Open/Slot_";
    private const float BandSeconds = 0.12f;

    /// <summary>The slam lets it rock like a car on soft springs.</summary>
    private const float RockSeconds = 0.7f;
    private const float RockDegrees = 2.5f;

    /// <summary>
    /// Wheels, lamps and wings are pairs, each one model with its middle in the launcher and a burst on either side. With its full width
    /// all the time such a pair grows where it stands.
    /// </summary>
    private readonly bool isPair = upgrade.Profile.Slots[plan.FocusSlotIndex].PresentationParticle is { Length: > 0 } burst
        && upgrade.Shell!.World.Get<SettingsStore>().Find<MilestoneBurstSO>(burst) is { Places.Count: > 1 };

    /// <summary>Null for a launcher without a moving part.</summary>
    private readonly LauncherPullMechanism? mechanism = upgrade.Shell!.Object.Get<LauncherPullMechanism>();

    protected override SoundPresetId RiseSound => SoundPresetId.LauncherRise;

    protected override SoundPresetId SlamSound => SoundPresetId.LauncherSlam;

    protected override Task Rise()
    {
        mechanism?.SetPull(0);
        Start(MoveBands(0, Ease.InQuad));
        return Lift();
    }

    protected override void PlaceOpenParts()
    {
        foreach (var part in Parts)
            part.Open = FindRoomFor(part);
    }

    protected override Vector3 FindRoomFor(ShownPart incoming) =>
        Shell.Transform.Find(OpenMarkers + Upgrade.Profile.Slots[incoming.SlotIndex].Slot) is { } marker
            ? incoming.Offset(incoming.Rest, marker.Position - incoming.WorldPlace(incoming.Rest))
            : incoming.Rest;

    protected override Vector3 EntryOf(ShownPart part) => part.Open;

    protected override Task Leave(ShownPart part) =>
        Play(part.Model.ScaleTo(Grown(0), settings.ScaledDuration(settings.PartScaleOutDuration)).WithEase(settings.PartScaleOutEase));

    protected override Task Enter(ShownPart part)
    {
        var peak = MathF.Max(settings.PartScaleInPeak, 1);
        (part.Model.LocalPosition, part.Model.LocalScale) = (part.Open, Grown(0));
        return Play(Tweens.Sequence().LinkedTo(part.Model.Object)
            .Append(part.Model.ScaleTo(Grown(peak), settings.ScaledDuration(settings.PartScaleInDuration))
                .WithEase(settings.PartScaleInEase))
            .Append(part.Model.ScaleTo(1, settings.ScaledDuration(settings.PartScaleInSettleDuration)).WithEase(Ease.InOutQuad)));
    }

    protected override void Rest()
    {
        base.Rest();
        ShowBands(1);
    }

    protected override void Finish(CancellationToken token)
    {
        base.Finish(token);
        ShowBands(0);
        PlayOn(MoveBands(1, Ease.OutBack), token);
        TurnOn(Pivot.ShakeRotation(RockSeconds, new Vector3(RockDegrees, 0, RockDegrees / 2), swings: 5, randomness: 0), token);
    }

    private Vector3 Grown(float scale) => new(isPair ? 1 : scale, scale, scale);

    private Tween MoveBands(float shareOut, Ease ease) =>
        Tweens.Value(() => mechanism?.BandsOut ?? 0, ShowBands, shareOut, BandSeconds).WithEase(ease).LinkedTo(Shell);

    private void ShowBands(float shareOut)
    {
        if (mechanism.Exists())
            mechanism.BandsOut = shareOut;
    }
}
