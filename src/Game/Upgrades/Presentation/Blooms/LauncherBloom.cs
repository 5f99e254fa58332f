using Engine.Motion;
using QL.Sound;

namespace Kestrun.Whirlix.UpgradePresentation;

/// <summary>The launcher rises and draws in its bands; its parts spring to where the model has marks for them. New ones grow in their place.</summary>
internal sealed class LauncherBloom(UpgradePresentationContext upgrade, LauncherBloomPresentationSettings settings, CancellationToken cancellation)
    : Bloom(upgrade, upgrade.DeviceRoot!, settings, cancellation)
{
    private const string OpenMarkers = "BloomPresentation/Open/Slot_";
    private const float BandSeconds = 0.12f;

    private readonly LauncherPullMechanism? mechanism = upgrade.DeviceRoot!.Object.Get<LauncherPullMechanism>();

    protected override SoundPresetId RiseSound => SoundPresetId.LauncherRise;

    protected override SoundPresetId SlamSound => SoundPresetId.LauncherSlam;

    protected override Task Rise()
    {
        MoveBands(0, Ease.InQuad);
        return Lift(settings.ScaledDuration(settings.IntroLiftDuration));
    }

    protected override void PlaceOpenParts()
    {
        foreach (var part in Parts)
        {
            part.Open = Shell.Transform.Find(OpenMarkers + Upgrade.Profile.Slots[part.SlotIndex].Slot) is { } marker
                ? part.Offset(part.Rest, marker.Position - part.WorldPlace(part.Rest))
                : part.Rest;
        }
    }

    protected override Vector3 EntryOf(BloomPart part) => part.Open;

    protected override Task Leave(BloomPart part) =>
        Play(part.Model.ScaleTo(0, settings.ScaledDuration(settings.PartScaleOutDuration)).WithEase(settings.PartScaleOutEase));

    protected override Task Enter(BloomPart part)
    {
        part.Model.LocalPosition = part.Open;
        return Play(World.Get<Tweens>().Sequence().LinkedTo(part.Model.Object)
            .Append(part.Model.ScaleTo(MathF.Max(settings.PartScaleInPeak, 1), settings.ScaledDuration(settings.PartScaleInDuration))
                .WithEase(settings.PartScaleInEase))
            .Append(part.Model.ScaleTo(1, settings.ScaledDuration(settings.PartScaleInSettleDuration)).WithEase(Ease.InOutQuad)));
    }

    protected override void Settle() => MoveBands(1, Ease.OutBack);

    private void MoveBands(float shareOut, Ease ease)
    {
        if (mechanism is null)
            return;

        World.Get<Tweens>().Kill(mechanism);
        World.Get<Tweens>().Value(() => mechanism.BandsOut, share => mechanism.BandsOut = share, shareOut, BandSeconds)
            .WithEase(ease).WithTarget(mechanism).LinkedTo(mechanism);
    }
}
