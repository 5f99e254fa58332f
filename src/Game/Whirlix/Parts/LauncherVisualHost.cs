using Engine.Content;
using Engine.Graphics;
using Kestrun.Whirlix.Launcher;
using MirelleAPI.Scripts.Utils;
using Scriptables;

namespace Kestrun.Whirlix.UpgradeableParts;

/// <summary>Puts the visible launcher of the level in place and dresses it in the parts of its upgrades and the colours of the level.</summary>
public sealed class LauncherVisualHost : Component
{
    /// <summary>In models without a moving part.</summary>
    private const string PullCenter = "PullCenter";

    private UpgradeableShellVisuals? shell;

    /// <summary>The colours in which the shell and its parts are now; null while they are as they were made.</summary>
    private Material? theme;

    private WhirlixSpawnRequest standing;

    /// <summary>Where the shell is put. It turns when the player aims.</summary>
    public required Transform ShellParent { get; init; }

    /// <summary>Handed in before the host wakes, like the other services. Without them everybody gets the standard launcher.</summary>
    [Inject]
    public IUpgradeablePartsProfileProvider? Profiles { get; set; }

    [Inject]
    public IWhirlixSpawnRequestProvider? SpawnRequests { get; set; }

    [Inject]
    public ISpinnerFunnelService? Funnel { get; set; }

    /// <summary>Null until the shell stands, and for one without a moving part.</summary>
    public LauncherPullMechanism? PullMechanism { get; private set; }

    /// <summary>What the whirlix is pulled away from. Null until the shell stands.</summary>
    public Transform? PullAnchor { get; private set; }

    private IUpgradeablePartsProfileProvider PartsProfiles =>
        Profiles ??= new UpgradeablePartsProfileProvider(World.Get<SettingsStore>());

    private LauncherMaterialCatalogSO Materials => World.Settings<LauncherMaterialCatalogSO>();

    /// <summary>What all models of the launcher have in the place of the level's colours.</summary>
    private Material? Master => FindMaterial(Materials.MasterMaterial);

    /// <summary>Gives a model, and all below it, another material in the place of one.</summary>
    public static void Paint(SceneObject model, Material from, Material to)
    {
        foreach (var renderer in model.GetAllInChildren<Renderer>(includeInactive: true))
        {
            for (var i = 0; i < renderer.Materials.Count; i++)
            {
                if (renderer.Materials[i] == from)
                    renderer.Materials[i] = to;
            }
        }
    }

    /// <summary>Dresses the shell anew, after an upgrade or for another level, in whose colours it then is.</summary>
    public void ApplyUpgradeableParts()
    {
        if (!shell.Exists())
            return;

        shell.Apply(PartsProfiles.GetLauncherProfile(), PartsProfiles.GetLauncherUpgradeLevel());
        PaintAll(shell);
    }

    /// <summary>Puts up the launcher of the level that is played, if another one stands there, and dresses it.</summary>
    public async Task ShowCurrentLevelAsync()
    {
        var parts = await UpgradeableShellVisuals.PreloadAsync(World, PartsProfiles.GetLauncherProfile(), DestroyToken);
        var request = SpawnRequests?.GetCurrentLauncherShellRequest() ?? WhirlixSpawnRequest.StandardLauncher;
        if (!shell.Exists() || request != standing)
            await PutUp(request);

        ApplyUpgradeableParts();
        GC.KeepAlive(parts);
    }

    protected override void OnStarted() => ShowCurrentLevelAsync().Forget("Loading the launcher");

    private async Task PutUp(WhirlixSpawnRequest request)
    {
        try
        {
            var (instance, _) = await request.LoadAsync(WhirlixSpawnRequest.StandardLauncher, World, DestroyToken);
            shell.OrNull()?.Object.Destroy();
            Put(instance);
            standing = request;
        }
        catch (Exception exception) when (exception is ContentLoadException or KeyNotFoundException)
        {
            // The next level tries again.
            var instead = shell.Exists() ? "the last one stays" : "the whirlix is pulled without one";
            GameLog.Exception(exception, $"[Launcher] No launcher can be loaded; {instead}.");
            if (!shell.Exists())
                Put(BareLauncher.Create(World.Scenes.Active));
        }
    }

    /// <summary>Gives the shell and its parts the colours of the level.</summary>
    private void PaintAll(UpgradeableShellVisuals dressed)
    {
        if (FindMaterial(Materials.MaterialOf(Funnel?.GetCurrentFunnelLevel() ?? 1)) is not { } next || (theme ?? Master) is not { } last)
            return;

        if (next != last)
            Paint(dressed.Object, last, next);

        theme = next;
    }

    private void PaintPart(Transform part)
    {
        if (theme is not null && Master is { } master)
            Paint(part.Object, master, theme);
    }

    private Material? FindMaterial(string name)
    {
        var field = name == Materials.MasterMaterial ? "masterMaterial" : "levelMaterials";
        return World.Get<ContentStore>().LoadOptional<Material>(
            name, $"'{field}' of LauncherMaterialCatalog.json names it; the launcher keeps the colours that it has.");
    }

    private void Put(SceneObject instance)
    {
        instance.Transform.SetParent(ShellParent, keepWorldPose: false);
        instance.Transform.SetLocalPose(Vector3.Zero, Quaternion.Identity);
        shell = instance.Require<UpgradeableShellVisuals>();
        shell.PartFitted += PaintPart;
        theme = null;
        PullMechanism = instance.Get<LauncherPullMechanism>();
        PullAnchor = PullMechanism?.PullAnchor ?? instance.Transform.FindDeep(PullCenter) ?? AddPullCenter(instance.Transform);
    }

    /// <summary>Where the whirlix hangs before there is a launcher.</summary>
    private Transform AddPullCenter(Transform launcher)
    {
        var center = new SceneObject(PullCenter, launcher).Transform;
        center.Position = Object.Require<AsyncWhirlixBuilder>().SpawnPoint.Position;
        return center;
    }
}
