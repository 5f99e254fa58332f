using Engine.Content;
using Engine.Graphics;

namespace Kestrun.Whirlix.UpgradeableParts;

/// <summary>Dresses the shell of a device, a model with empty slots, in the parts of its upgrades.</summary>
public sealed class UpgradeableShellVisuals : Component
{
    private const string SlotPrefix = "Slot_";
    private const string PartSuffix = "_Runtime";

    private Dictionary<string, Transform>? slots;

    /// <summary>Held here, those of later upgrades stay in memory although nothing shows them yet.</summary>
    private Dictionary<string, Model?> parts = [];

    /// <summary>A part was put into its slot.</summary>
    public event Action<Transform>? PartFitted;

    public required UpgradeableDeviceKind DeviceKind { get; init; }

    /// <summary>Whose parts it wears; null while it wears none.</summary>
    public UpgradeablePartsProfileSO? Profile { get; private set; }

    /// <summary>The shell of a device, also while it is hidden.</summary>
    public static UpgradeableShellVisuals? Find(GameWorld world, UpgradeableDeviceKind kind) =>
        world.FindAll<UpgradeableShellVisuals>(includeInactive: true).Find(shell => shell.DeviceKind == kind);

    /// <summary>Loads all parts of a profile in the background, so that <see cref="Apply"/> never waits for one.</summary>
    public static async Task PreloadAsync(GameWorld world, UpgradeablePartsProfileSO profile, CancellationToken cancellation)
    {
        var content = world.Get<ContentStore>();
        var parts = profile.Slots.Select(row => row.Part).Distinct().Where(content.Has<Model>);
        try
        {
            await content.LoadAllAsync([.. parts.Select(ContentKey.Of<Model>)], cancellation: cancellation);
        }
        catch (ContentException exception)
        {
            GameLog.Exception(exception, "[UpgradeableParts] A part can't be loaded; its slot will stay empty.");
        }
    }

    /// <summary>Where the parts of a slot belong; null when the shell has no such place.</summary>
    public Transform? FindSlot(string slot) => Slots.GetValueOrDefault(slot);

    /// <summary>What is worn in a slot, if anything.</summary>
    public Transform? FindPart(string slot) => FindSlot(slot)?.Children.FirstOrDefault(static child => IsPart(child.Object));

    /// <summary>Puts a part in the place of what its slot holds. Null when it can't be had or the shell has no such slot.</summary>
    public Transform? PutOn(UpgradeablePartSlotEntry part)
    {
        if (FindSlot(part.Slot) is not { } slot)
            return null;

        TakeOff(part.Slot);
        return Load(part.Part) is { } model ? Fit(model, slot) : null;
    }

    public void TakeOff(string slot)
    {
        if (FindSlot(slot) is { } at)
            Fill(at, model: null);
    }

    /// <summary>Fits what belongs to an upgrade level and takes off the rest. Parts that stay are not touched.</summary>
    public void Apply(UpgradeablePartsProfileSO profile, int upgradeLevel)
    {
        if (profile != Profile)
            parts = profile.Slots.Select(static row => row.Part).Distinct().ToDictionary(static part => part, Load);

        Profile = profile;
        var worn = profile.SelectActiveSlots(upgradeLevel).Select(index => profile.Slots[index]).ToLookup(row => row.Slot, row => row.Part);
        foreach (var slot in worn.Where(slot => FindSlot(slot.Key) is null))
            GameLog.Warning($"[UpgradeableParts] '{Object}' has no slot '{slot.Key}'; {string.Join(", ", slot)} is left out.");

        foreach (var (slot, at) in Slots)
            Fill(at, worn[slot].LastOrDefault() is { } part ? parts[part] : null);
    }

    /// <summary>Models repeat the names of slots further down, as marks for presentations; the first of each is the slot.</summary>
    private Dictionary<string, Transform> Slots => slots ??= FindSlots(Transform, []);

    private static Dictionary<string, Transform> FindSlots(Transform below, Dictionary<string, Transform> found)
    {
        foreach (var child in below.Children)
        {
            if (child.Object.Name.StartsWith(SlotPrefix, StringComparison.Ordinal))
                found.TryAdd(child.Object.Name[SlotPrefix.Length..], child);
            else
                FindSlots(child, found);
        }

        return found;
    }

    private static bool IsPart(SceneObject inSlot) => inSlot.Exists() && inSlot.Name.EndsWith(PartSuffix, StringComparison.Ordinal);

    private void Fill(Transform slot, Model? model)
    {
        var isWorn = false;
        for (var i = slot.Children.Count - 1; i >= 0; i--)
        {
            if (!isWorn && slot.Children[i].Object is { IsDestroyed: false } child && child.Name == model?.Name + PartSuffix)
                isWorn = true;
            else if (!PartsHierarchy.IsEffect(slot.Children[i].Object))
                slot.Children[i].Object.Destroy();
        }

        if (model is not null && !isWorn)
            Fit(model, slot);
    }

    private Transform Fit(Model model, Transform slot)
    {
        var part = model.Instantiate(slot, active: false);
        part.Name = model.Name + PartSuffix;
        CastShadowOfCoarsestLevel(part.GetAllInChildren<MeshRenderer>(includeInactive: true));
        part.IsActiveSelf = true;
        PartFitted?.Invoke(part.Transform);
        return part.Transform;
    }

    /// <summary>Nobody can tell it from that of the finest, and it has a tenth of the triangles.</summary>
    private static void CastShadowOfCoarsestLevel(List<MeshRenderer> levels)
    {
        foreach (var level in levels)
            level.ShadowCasting = ShadowCasting.Off;

        var shadow = new MeshRenderer { Mesh = levels[^1].Mesh, ShadowCasting = ShadowCasting.ShadowsOnly };
        shadow.Materials.AddRange(levels[^1].Materials);
        new SceneObject("Shadow", levels[^1].Transform).Add(shadow);
    }

    /// <summary>A whirlix without one of its parts still runs.</summary>
    private Model? Load(string part)
    {
        try
        {
            return World.Get<ContentStore>().Load<Model>(part);
        }
        catch (ContentException exception)
        {
            GameLog.Exception(exception, $"[UpgradeableParts] '{part}' can't be fitted; its slot stays empty.");
            return null;
        }
    }
}
