using Engine.Content;
using Engine.Graphics;

namespace Kestrun.Whirlix.UpgradeableParts;

/// <summary>Dresses the shell of a device, a model with empty slots, in the parts of its upgrades.</summary>
public sealed class UpgradeableShellVisuals : Component
{
    private const string PartSuffix = "_Runtime";
    private const string OutlineNode = "Shadow";

    /// <summary>
    /// How much of the picture's height a part fills to show its finest level and the next. A device has a dozen parts: the finest comes from
    /// close by only, as when it opens, and on the weakest machines a run shows the coarsest of all.
    /// </summary>
    private static readonly float[] DetailHeights = [0.5f, 0.09f];

    private Dictionary<string, Transform>? slots;

    /// <summary>Held here, those of later upgrades stay in memory although nothing shows them yet.</summary>
    private Dictionary<string, Model?> parts = [];

    /// <summary>The rows that name them. Another file, or a new text of the same, brings others.</summary>
    private IReadOnlyList<UpgradeablePartSlotEntry> rows = [];
    private bool hasChanged = true;

    /// <summary>A part was put into its slot, also in the midst of a scene that shows it.</summary>
    public event Action<Transform>? PartFitted;

    /// <summary>
    /// The device wears all that its upgrades give, and that is not what it wore before. What is made from its parts, such as colliders,
    /// is made anew now.
    /// </summary>
    public event Action? Dressed;

    public required UpgradeableDeviceKind DeviceKind { get; init; }

    /// <summary>Whose parts it wears; null while it wears none.</summary>
    public UpgradeablePartsProfileSO? Profile { get; private set; }

    /// <summary>Of those parts.</summary>
    public int UpgradeLevel { get; private set; }

    /// <summary>Models repeat the names of slots further down, as marks for presentations; the first of each is the slot.</summary>
    private Dictionary<string, Transform> Slots => slots ??= FindSlots(Transform, []);

    /// <summary>The shell of a device, also while it is hidden.</summary>
    public static UpgradeableShellVisuals? Find(GameWorld world, UpgradeableDeviceKind kind) =>
        world.FindAll<UpgradeableShellVisuals>(includeInactive: true).Find(shell => shell.DeviceKind == kind);

    /// <summary>Loads all parts of a profile in the background, so that <see cref="Apply"/> never waits for one.</summary>
    /// <returns>To be kept until then. Otherwise memory may be cleaned of them meanwhile.</returns>
    public static async Task<object[]> PreloadAsync(GameWorld world, UpgradeablePartsProfileSO profile, CancellationToken cancellation)
    {
        var content = world.Get<ContentStore>();
        var parts = profile.Slots.Select(row => row.Part).Distinct().Where(content.Has<Model>);
        try
        {
            return await content.LoadAllAsync([.. parts.Select(ContentKey.Of<Model>)], cancellation: cancellation);
        }
        catch (ContentException exception)
        {
            GameLog.Exception(exception, "[UpgradeableParts] A part can't be loaded; its slot will stay empty.");
            return [];
        }
    }

    /// <summary>Where the parts of a slot belong; null when the shell has no such place.</summary>
    public Transform? FindSlot(string slot) => Slots.GetValueOrDefault(slot);

    /// <summary>What is worn in a slot, if anything.</summary>
    public Transform? FindPart(string slot) => FindSlot(slot)?.Children.FirstOrDefault(static child => IsPart(child.Object));

    public bool Wears(UpgradeablePartSlotEntry part) => FindPart(part.Slot)?.Object.Name == Path.GetFileName(part.Part) + PartSuffix;

    /// <summary>Puts a part in the place of what its slot holds. Null when it can't be had or the shell has no such slot.</summary>
    public Transform? PutOn(UpgradeablePartSlotEntry part)
    {
        if (FindSlot(part.Slot) is not { } slot)
            return null;

        Fill(slot, Load(part.Part));
        return FindPart(part.Slot);
    }

    public void TakeOff(string slot)
    {
        if (FindSlot(slot) is { } at)
            Fill(at, model: null);
    }

    /// <summary>Fits what belongs to an upgrade level and takes off the rest. Parts that stay are not touched.</summary>
    public void Apply(UpgradeablePartsProfileSO profile, int upgradeLevel)
    {
        Profile = profile;
        if (profile.Slots != rows)
            LoadParts(profile.Slots);

        UpgradeLevel = upgradeLevel;
        var worn = profile.SelectActiveSlots(upgradeLevel).Select(index => profile.Slots[index]).ToLookup(row => row.Slot, row => row.Part);
        foreach (var (slot, at) in Slots)
            Fill(at, worn[slot].LastOrDefault() is { } part ? parts[part] : null);

        if (!hasChanged)
            return;

        hasChanged = false;
        Dressed.Raise();
    }

    private static Dictionary<string, Transform> FindSlots(Transform below, Dictionary<string, Transform> found)
    {
        foreach (var child in below.Children)
        {
            if (UpgradeablePartSlotNames.TryParseSlotObjectName(child.Object.Name, out var slot))
                found.TryAdd(slot, child);
            else
                FindSlots(child, found);
        }

        return found;
    }

    /// <summary>Tells at once of what will never be seen, also of later upgrades.</summary>
    private void LoadParts(IReadOnlyList<UpgradeablePartSlotEntry> named)
    {
        rows = named;
        parts = rows.Select(static row => row.Part).Distinct().ToDictionary(static part => part, Load);
        var homeless = rows.Where(row => FindSlot(row.Slot) is null).Select(static row => $"'{row.Slot}' for {row.Part}").ToList();
        if (Slots.Count > 0 && homeless.Count > 0)
            GameLog.Warning($"[UpgradeableParts] '{Object}' has no slot {string.Join(", none ", homeless)}.");
    }

    private static bool IsPart(SceneObject inSlot) => inSlot.Exists() && inSlot.Name.EndsWith(PartSuffix, StringComparison.Ordinal);

    private void Fill(Transform slot, Model? model)
    {
        var isWorn = false;
        for (var i = slot.Children.Count - 1; i >= 0; i--)
        {
            var child = slot.Children[i].Object;
            if (child.IsDestroyed || PartsHierarchy.IsEffect(child))
                continue;

            if (!isWorn && child.Name == model?.Name + PartSuffix)
            {
                isWorn = true;
                continue;
            }

            hasChanged = true;
            child.Destroy();
        }

        if (model is not null && !isWorn)
            Fit(model, slot);
    }

    private void Fit(Model model, Transform slot)
    {
        hasChanged = true;
        var part = model.Instantiate(slot, active: false);
        part.Name = model.Name + PartSuffix;
        foreach (var detail in part.GetAllInChildren<LodGroup>(includeInactive: true))
        {
            // The last one stays for any distance.
            var changed = Math.Min(DetailHeights.Length, detail.Levels.Count - 1);
            var nearer = detail.Levels.Take(changed).Zip(DetailHeights, static (level, height) => level with { ScreenHeight = height });
            detail.SetLevels([.. nearer, .. detail.Levels.Skip(changed)]);
            detail.Fading = Fading.Never;
        }

        CastShadowOfOutline(part);
        part.IsActiveSelf = true;
        PartFitted.Raise(part.Transform);
    }

    /// <summary>Parts bring a coarse outline for it. Nobody can tell its shadow from that of the finest level.</summary>
    private static void CastShadowOfOutline(SceneObject part)
    {
        foreach (var renderer in part.GetAllInChildren<MeshRenderer>(includeInactive: true))
            renderer.ShadowCasting = renderer.Object.Name == OutlineNode ? ShadowCasting.ShadowsOnly : ShadowCasting.Off;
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
