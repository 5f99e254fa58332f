using Engine.Motion;
using Kestrun.Whirlix.UpgradeableParts;
using QL.Haptic;
using QL.Sound;

namespace Kestrun.Whirlix.UpgradePresentation;

/// <summary>Opens a device like a flower, changes its parts in full view and closes it again. Each shows one milestone.</summary>
internal abstract class Bloom
{
    /// <summary>Of the tremble and the float; anything shorter would flicker.</summary>
    private const float ShortestCycle = 0.12f;

    private readonly BloomPresentationSettings settings;
    private readonly CancellationToken cancellation;
    private readonly Vector3 homePosition;
    private readonly Quaternion homeRotation;

    /// <summary>Those that nobody waits for.</summary>
    private readonly List<Tween> loops = [];

    /// <param name="pivot">Lifts all that is seen of the device.</param>
    protected Bloom(UpgradePresentationContext upgrade, Transform pivot, BloomPresentationSettings settings, CancellationToken cancellation)
    {
        (Upgrade, Shell, Pivot, this.settings, this.cancellation) = (upgrade, upgrade.Shell!, pivot, settings, cancellation);
        (homePosition, homeRotation) = (pivot.LocalPosition, pivot.LocalRotation);
    }

    /// <summary>What this kind of device adds to the sound of its rise.</summary>
    protected abstract SoundPresetId RiseSound { get; }

    /// <summary>And to the one in which all its parts meet again.</summary>
    protected abstract SoundPresetId SlamSound { get; }

    protected UpgradePresentationContext Upgrade { get; }

    protected UpgradeableShellVisuals Shell { get; }

    protected Transform Pivot { get; }

    protected Quaternion HomeRotation => homeRotation;

    protected List<BloomPart> Parts { get; } = [];

    protected GameWorld World => Pivot.Object.World;

    public async Task PlayAsync(PartChangePlan plan)
    {
        foreach (var slot in Upgrade.Profile.SelectActiveSlots(Upgrade.PreviousLevel))
        {
            if (Shell.FindPart(Upgrade.Profile.Slots[slot].Slot) is { } worn)
                Parts.Add(new BloomPart(slot, worn));
        }

        try
        {
            foreach (var part in Parts)
                part.HoldDetail(true);

            Tremble();
            Feel(HapticPresetId.BloomIntroLight, SoundPresetId.BloomIntro, RiseSound);
            await Rise();
            await Pause(settings.IntroHoldSeconds);
            PlaceOpenParts();
            SoundService.Play(SoundPresetId.BloomOpen);
            await MoveToOpenPlaces(Parts, settings.OpenDuration);
            Float();
            await Pause(settings.IdleSwayDuration);
            EndLoops();
            await Change(plan);
            SoundService.Play(SoundPresetId.BloomClose);
            await Close();
            Burst(settings.PlayParticleOnClose, FindPart(plan.FocusSlotIndex) is { } shown ? shown.Model.Position : Pivot.Position, plan.FocusSlotIndex);
            Feel(HapticPresetId.UpgradePartSnapHeavy, SoundPresetId.UpgradePartSnap, SlamSound);
        }
        finally
        {
            PutAllHome();
        }
    }

    /// <summary>The device leaves its place, so that its parts find room.</summary>
    protected abstract Task Rise();

    /// <summary>Decides where each part floats while the device is open.</summary>
    protected abstract void PlaceOpenParts();

    /// <summary>Where a part floats comes to light, or the place beside it where it enters.</summary>
    protected abstract Vector3 EntryOf(BloomPart part);

    protected abstract Task Leave(BloomPart part);

    protected abstract Task Enter(BloomPart part);

    /// <summary>However it ended, the device must be ready for the next run.</summary>
    protected virtual void Settle()
    {
    }

    protected Task Play(Tween tween) => tween.WaitForEnd(cancellation);

    /// <summary>Goes on by itself, until the device closes.</summary>
    protected void Start(Tween tween) => loops.Add(tween);

    protected Task Pause(float seconds) =>
        settings.ScaledDuration(seconds) is > 0 and var scaled ? World.Tasks.Delay(scaled, ClockKind.Game, cancellation) : Task.CompletedTask;

    protected Task Lift(float seconds) =>
        Play(Pivot.MoveLocalTo(homePosition + (Vector3.UnitY * MathF.Max(settings.IntroLiftLocalY, 0)), seconds).WithEase(Ease.OutCubic));

    private static void Feel(HapticPresetId haptic, params ReadOnlySpan<SoundPresetId> sounds)
    {
        HapticService.PlayPreset(haptic);
        foreach (var sound in sounds)
            SoundService.Play(sound);
    }

    private BloomPart? FindPart(int slotIndex) => Parts.Find(part => part.SlotIndex == slotIndex);

    private void Tremble()
    {
        var cycle = MathF.Max(settings.ScaledDuration(settings.IdleTrembleCycleSeconds), ShortestCycle);
        for (var i = 0; i < Parts.Count && settings.IdleTrembleShakeStrength > 0; i++)
        {
            Start(Parts[i].Model.ShakeRotation(cycle, new Vector3(settings.IdleTrembleShakeStrength), swings: 6, fadesOut: false)
                .WithEase(settings.IdleSwayEase).WithDelay(cycle / 2 * i / Parts.Count).Forever());
        }
    }

    /// <summary>Neighbours float unevenly, or the open device would look like one stiff thing.</summary>
    private void Float()
    {
        var half = MathF.Max(settings.ScaledDuration(settings.IdleTrembleCycleSeconds), ShortestCycle) / 2;
        for (var i = 0; i < Parts.Count && settings.IdleFloatAmplitude > 0; i++)
        {
            var part = Parts[i];
            var way = (part.WorldPlace(part.Open) - part.WorldPlace(part.Rest)).NormalizedOrZero();
            var distance = settings.IdleFloatAmplitude * (0.85f + (0.15f * (i % 3)));
            Start(part.Model.MoveLocalTo(part.Offset(part.Open, way * distance), half)
                .WithEase(settings.IdleSwayEase).WithDelay(half * i / Parts.Count).Forever(LoopKind.BackAndForth));
        }
    }

    private void EndLoops()
    {
        foreach (var loop in loops)
            loop.Kill();

        loops.Clear();
        foreach (var part in Parts)
            part.StandStill(part.Open);
    }

    private async Task Change(PartChangePlan plan)
    {
        if (FindPart(plan.OutgoingSlotIndex) is { } outgoing)
        {
            await Swap(outgoing, plan.FocusSlotIndex);
            return;
        }

        foreach (var slot in plan.IncomingSlotIndices)
        {
            if (PutOn(slot) is not { } incoming)
                continue;

            Parts.Add(incoming);
            PlaceOpenParts();
            await ShowChange(incoming.WorldPlace(EntryOf(incoming)), slot);
            await Task.WhenAll(
                MoveToOpenPlaces(Parts.Where(part => part != incoming), settings.SwapDuration * 0.55f),
                Enter(incoming));
        }
    }

    private async Task Swap(BloomPart outgoing, int incomingSlot)
    {
        SoundService.Play(SoundPresetId.BloomPartLeave);
        await Leave(outgoing);
        var (place, way) = (outgoing.Model.Position, outgoing.WorldPlace(outgoing.Open) - outgoing.WorldPlace(outgoing.Rest));
        Parts.Remove(outgoing);
        Shell.TakeOff(Upgrade.Profile.Slots[outgoing.SlotIndex].Slot);
        await ShowChange(place, incomingSlot);
        if (PutOn(incomingSlot) is not { } incoming)
            return;

        incoming.Open = incoming.Offset(incoming.Rest, way);
        Parts.Add(incoming);
        await Enter(incoming);
    }

    private BloomPart? PutOn(int slotIndex)
    {
        if (Shell.PutOn(Upgrade.Profile.Slots[slotIndex]) is not { } model)
            return null;

        CurrentWhirlix.Instance.Controller?.MakePartVisualOnly(model.Object);
        var part = new BloomPart(slotIndex, model);
        part.HoldDetail(true);
        model.LocalScale = Vector3.Zero;
        return part;
    }

    private Task ShowChange(Vector3 place, int slotIndex)
    {
        Burst(settings.PlayParticleOnPartChange, place, slotIndex);
        Feel(HapticPresetId.BloomPartChangeMedium, SoundPresetId.BloomPartChange);
        return Pause(settings.SwapHoldSeconds);
    }

    private void Burst(bool isWanted, Vector3 place, int slotIndex)
    {
        if (isWanted)
            MilestoneParticleSpawner.SpawnAt(World, place, Pivot.Rotation);
    }

    private Task MoveToOpenPlaces(IEnumerable<BloomPart> parts, float seconds) => Task.WhenAll(
        [.. parts.Select(part => Play(part.Model.MoveLocalTo(part.Open, settings.ScaledDuration(seconds)).WithEase(settings.OpenEase)))]);

    private Task Close()
    {
        var seconds = settings.ScaledDuration(settings.CloseDuration);
        return Task.WhenAll(
        [
            .. Parts.Select(part => Play(part.Model.MoveLocalTo(part.Rest, seconds).WithEase(settings.CloseEase, settings.CloseOvershoot))),
            Play(Pivot.MoveLocalTo(homePosition, seconds).WithEase(Ease.OutCubic)),
            Play(Pivot.RotateLocalTo(homeRotation, seconds).WithEase(Ease.OutCubic)),
        ]);
    }

    private void PutAllHome()
    {
        EndLoops();
        if (!Pivot.Object.Exists())
            return;

        Pivot.SetLocalPose(homePosition, homeRotation);
        foreach (var part in Parts.Where(part => part.Model.Object.Exists()))
        {
            part.StandStill(part.Rest);
            part.Model.LocalScale = Vector3.One;
            part.HoldDetail(false);
        }

        Settle();
    }
}
