using Engine.Motion;
using QL.Haptic;
using QL.Sound;

namespace Kestrun.Whirlix.UpgradePresentation;

/// <summary>Opens a device like a flower, changes its parts in full view and closes it again.</summary>
internal abstract class Bloom(UpgradePresentationContext upgrade, PartChangePlan plan, BloomPresentationSettings settings) : PartChange(upgrade)
{
    /// <summary>The share of a swap in which the new part comes.</summary>
    protected const float EnterShare = 0.55f;

    /// <summary>Of the tremble and the float; anything shorter would flicker.</summary>
    private const float ShortestCycle = 0.12f;

    private const float ShortestSwap = 0.05f;

    /// <summary>When the last part sets off, as a share of the time in which the device opens.</summary>
    private const float LatestLeap = 0.4f;

    /// <summary>By this word they end: the tremble and the float.</summary>
    private const string Idling = "BloomIdling";

    /// <summary>What this kind of device adds to the sound of its rise.</summary>
    protected abstract SoundPresetId RiseSound { get; }

    /// <summary>And to the one in which all its parts meet again.</summary>
    protected abstract SoundPresetId SlamSound { get; }

    /// <summary>Lifts and turns all that is seen of the device. At home it has no pose of its own.</summary>
    protected Transform Pivot { get; } = upgrade.FeedbackTarget!;

    protected float SwapSeconds => MathF.Max(settings.ScaledDuration(settings.SwapDuration), ShortestSwap);

    private float IdleCycle => MathF.Max(settings.ScaledDuration(settings.IdleTrembleCycleSeconds), ShortestCycle);

    protected override async Task ShowAsync()
    {
        // The upgrade before this one may still shake it.
        Tweens.Kill(Pivot.Object);
        Tremble();
        Feel(HapticPresetId.BloomIntroLight, SoundPresetId.BloomIntro);
        SoundService.Play(RiseSound);
        await Rise();
        await Pause(settings.ScaledDuration(settings.IntroHoldSeconds));
        if (settings.OpenDuration > 0)
            await Open();

        await Pause(settings.ScaledDuration(settings.IdleSwayDuration));
        StandOpen();
        await ChangeParts();
        SoundService.Play(SoundPresetId.BloomClose);
        await Close();
    }

    /// <summary>The device leaves its place, so that its parts find room.</summary>
    protected abstract Task Rise();

    /// <summary>Decides where each part floats while the device is open.</summary>
    protected abstract void PlaceOpenParts();

    /// <summary>Where a new part floats while all others stay where they are.</summary>
    protected abstract Vector3 FindRoomFor(ShownPart incoming);

    /// <summary>Where a part comes to light: its open place, or one beside it.</summary>
    protected abstract Vector3 EntryOf(ShownPart part);

    protected abstract Task Leave(ShownPart part);

    protected abstract Task Enter(ShownPart part);

    protected override void Rest()
    {
        base.Rest();
        if (Pivot.Object.Exists())
            Pivot.SetLocalPose(Vector3.Zero, Quaternion.Identity);
    }

    protected override void Finish(CancellationToken token)
    {
        var slot = Shell.FindSlot(Upgrade.Profile.Slots[plan.FocusSlotIndex].Slot);
        if (settings.PlayParticleOnClose && slot is not null)
            Burst(slot.Position, Pivot.Rotation, plan.FocusSlotIndex);

        base.Finish(token);
        SoundService.Play(SlamSound);
    }

    protected Task Lift() => settings is { IntroLiftLocalY: > 0, IntroLiftDuration: > 0 }
        ? Play(Pivot.MoveLocalTo(Vector3.UnitY * settings.IntroLiftLocalY, settings.ScaledDuration(settings.IntroLiftDuration))
            .WithEase(Ease.OutCubic))
        : Task.CompletedTask;

    /// <summary>For what goes on after the slam. Nobody waits for it, but a run may begin at any moment.</summary>
    protected static void PlayOn(Tween tween, CancellationToken token)
    {
        var hurry = token.Register(() => tween.Kill(complete: true));
        tween.OnEnd(() => hurry.Dispose());
    }

    /// <summary>The device comes to rest only now. As a small upgrade's shake does, this goes on while it swells.</summary>
    protected void TurnOn(Tween turning, CancellationToken token) =>
        PlayOn(turning.WithTarget(Pivot.Object).LinkedTo(Pivot.Object).OnEnd(StandUp), token);

    private void Tremble()
    {
        for (var i = 0; i < Parts.Count && settings.IdleTrembleShakeStrength > 0; i++)
        {
            Start(Parts[i].Model.ShakeRotation(IdleCycle, new Vector3(settings.IdleTrembleShakeStrength), swings: 6, fadesOut: false)
                .WithId(Idling).WithEase(settings.IdleSwayEase).WithDelay(IdleCycle / 2 * i / Parts.Count).Forever());
        }
    }

    private async Task Open()
    {
        PlaceOpenParts();
        SoundService.Play(SoundPresetId.BloomOpen);
        await SpringApart();
        Float();
    }

    /// <summary>One after another, and those that go furthest first, so that none is in the way of the next. All arrive together.</summary>
    private Task SpringApart()
    {
        var seconds = settings.ScaledDuration(settings.OpenDuration);
        return Task.WhenAll([.. Parts.OrderByDescending(static part => part.Way.LengthSquared()).Select(Leap)]);

        Task Leap(ShownPart part, int rank)
        {
            var delay = seconds * LatestLeap * rank / Parts.Count;
            return Play(part.Model.MoveLocalTo(part.Open, seconds - delay).WithEase(settings.OpenEase).WithDelay(delay));
        }
    }

    /// <summary>Neighbours float unevenly, or the open device would look like one stiff thing.</summary>
    private void Float()
    {
        for (var i = 0; i < Parts.Count && settings.IdleFloatAmplitude > 0; i++)
        {
            var (part, distance) = (Parts[i], settings.IdleFloatAmplitude * (0.85f + (0.15f * (i % 3))));
            Start(part.Model.MoveLocalTo(part.Offset(part.Open, part.Way.NormalizedOrZero() * distance), IdleCycle / 2)
                .WithId(Idling).WithEase(settings.IdleSwayEase).WithDelay(IdleCycle / 2 * i / Parts.Count).Forever(LoopKind.BackAndForth));
        }
    }

    private void StandOpen()
    {
        Tweens.Kill(Idling);
        foreach (var part in Parts)
            part.StandStill(part.Open);
    }

    private async Task ChangeParts()
    {
        if (FindPart(plan.OutgoingSlotIndex) is { } outgoing)
        {
            await Swap(outgoing);
            return;
        }

        foreach (var slot in plan.IncomingSlotIndices)
            await Install(slot);
    }

    private async Task Install(int slotIndex)
    {
        if (PutOn(slotIndex) is { } incoming)
            await Welcome(incoming, FindRoomFor(incoming));
    }

    /// <summary>The new part takes the place of the old one in the open device.</summary>
    private async Task Swap(ShownPart outgoing)
    {
        SoundService.Play(SoundPresetId.BloomPartLeave);
        await Leave(outgoing);
        var way = outgoing.Way;
        TakeOff(outgoing);
        if (PutOn(plan.FocusSlotIndex) is { } incoming)
            await Welcome(incoming, incoming.Offset(incoming.Rest, way));
    }

    /// <param name="place">For the new part, while the others stay where they are.</param>
    private async Task Welcome(ShownPart incoming, Vector3 place)
    {
        if (settings.InstallStackMode == SpinnerBloomInstallStackMode.Compress)
            PlaceOpenParts();
        else
            incoming.Open = place;

        if (settings.PlayParticleOnPartChange)
            Burst(incoming.WorldPlace(EntryOf(incoming)), Pivot.Rotation, incoming.SlotIndex);

        Feel(HapticPresetId.BloomPartChangeMedium, SoundPresetId.BloomPartChange);
        await Pause(settings.ScaledDuration(settings.SwapHoldSeconds));
        await Join(incoming);
    }

    private Task Join(ShownPart incoming) =>
        Task.WhenAll(MoveToOpenPlaces(Parts.Where(part => part != incoming), SwapSeconds * EnterShare), Enter(incoming));

    private Task MoveToOpenPlaces(IEnumerable<ShownPart> parts, float seconds) =>
        Task.WhenAll([.. parts.Select(part => Play(part.Model.MoveLocalTo(part.Open, seconds).WithEase(settings.OpenEase)))]);

    /// <summary>
    /// The device comes down in step with its parts: all draw up a little and meet at the slam. So its lowest part never gets below what
    /// it stands on.
    /// </summary>
    private Task Close()
    {
        var seconds = settings.ScaledDuration(settings.CloseDuration);
        return Task.WhenAll(
        [
            .. Parts.Select(part => Play(part.Model.MoveLocalTo(part.Rest, seconds).WithEase(settings.CloseEase, settings.CloseOvershoot))),
            Play(Pivot.MoveLocalTo(Vector3.Zero, seconds).WithEase(Ease.InBack, settings.CloseOvershoot)),
            Play(Pivot.RotateLocalTo(Quaternion.Identity, seconds).WithEase(Ease.InQuad)),
        ]);
    }

    private void StandUp()
    {
        if (Pivot.Object.Exists())
            Pivot.LocalRotation = Quaternion.Identity;
    }
}
