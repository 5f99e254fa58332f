using Engine.Motion;
using Kestrun.Whirlix.UpgradeableParts;
using QL.Haptic;
using QL.Sound;

namespace Kestrun.Whirlix.UpgradePresentation;

/// <summary>
/// Shows how the parts of a device change at a milestone. However it ends, the device stands at rest from that moment on, and
/// all parts that it wears sit in their slots. Each shows one milestone.
/// </summary>
internal abstract class PartChange(UpgradePresentationContext upgrade)
{
    private CancellationToken cancellation;

    protected UpgradePresentationContext Upgrade { get; } = upgrade;

    protected UpgradeableShellVisuals Shell { get; } = upgrade.Shell!;

    protected GameWorld World { get; } = upgrade.Shell!.World;

    /// <summary>What the device wears at the moment.</summary>
    protected List<ShownPart> Parts { get; } = [];

    protected Tweens Tweens => World.Get<Tweens>();

    public async Task PlayAsync(CancellationToken token)
    {
        using var ending = CancellationTokenSource.CreateLinkedTokenSource(token, Shell.DestroyToken);
        cancellation = ending.Token;
        TakeParts();
        // Its parts are then others, as those of a level that comes only now.
        Shell.Dressed += ending.Cancel;
        // Whoever cancels may need the device at once, and a wait only notices in the next frame.
        using (cancellation.Register(Rest))
        {
            try
            {
                await ShowAsync();
            }
            finally
            {
                Shell.Dressed -= ending.Cancel;
                Rest();
            }
        }

        Finish(token);
    }

    protected static void Feel(HapticPresetId haptic, SoundPresetId sound)
    {
        HapticService.PlayPreset(haptic);
        SoundService.Play(sound);
    }

    protected abstract Task ShowAsync();

    /// <summary>Puts all that was moved back in its place, at once. It may come more than once, and when the device is gone.</summary>
    protected virtual void Rest()
    {
        Tweens.Kill(this);
        foreach (var part in Parts)
            part.Settle();
    }

    /// <summary>The new part is in its place.</summary>
    /// <param name="token">Of the milestone, which goes on.</param>
    protected virtual void Finish(CancellationToken token) => Feel(HapticPresetId.UpgradePartSnapHeavy, SoundPresetId.UpgradePartSnap);

    protected Task Play(Tween tween) => Start(tween).WaitForEnd(cancellation);

    /// <summary>For what nobody waits for.</summary>
    protected Tween Start(Tween tween) => tween.WithTarget(this);

    /// <summary>In seconds of game time.</summary>
    protected Task Pause(float seconds) => seconds > 0 ? World.Tasks.Delay(seconds, ClockKind.Game, cancellation) : Task.CompletedTask;

    protected ShownPart? FindPart(int slotIndex) => Parts.Find(part => part.SlotIndex == slotIndex);

    /// <summary>A new part, still too small to be seen. Null when it can't be had.</summary>
    protected ShownPart? PutOn(int slotIndex)
    {
        var row = Upgrade.Profile.Slots[slotIndex];
        Parts.RemoveAll(part => Upgrade.Profile.Slots[part.SlotIndex].Slot == row.Slot);
        // It may hold the same model already, away from its place.
        Shell.TakeOff(row.Slot);
        if (Shell.PutOn(row) is not { } model)
            return null;

        var part = new ShownPart(slotIndex, model);
        Parts.Add(part);
        model.LocalScale = Vector3.Zero;
        return part;
    }

    protected void TakeOff(ShownPart part)
    {
        Parts.Remove(part);
        Shell.TakeOff(Upgrade.Profile.Slots[part.SlotIndex].Slot);
    }

    protected void Burst(Vector3 place, Quaternion rotation, int slotIndex) =>
        World.FindFirst<MilestoneParticleSpawner>()?.SpawnAt(place, rotation, Upgrade.Profile.Slots[slotIndex]);

    /// <summary>Of rows that share a slot only the last is worn.</summary>
    private void TakeParts()
    {
        var worn = Upgrade.Profile.SelectActiveSlots(Upgrade.PreviousLevel).GroupBy(index => Upgrade.Profile.Slots[index].Slot);
        foreach (var slot in worn)
        {
            if (Shell.FindPart(slot.Key) is { } model)
                Parts.Add(new ShownPart(slot.Last(), model));
        }
    }
}
