using Engine.Content;
using Engine.Graphics;
using Kestrun.Whirlix.Launcher;
using MirelleAPI.Scripts.Utils;
using Scriptables;

namespace Kestrun.Whirlix.UpgradeableParts;

/// <summary>Puts the visible launcher of the current level in place and dresses it in the parts of its upgrades and the colours of the level.</summary>
public sealed class LauncherVisualHost : Component
{
    private UpgradeableShellVisuals? shell;
    private Material? theme;
    private WhirlixSpawnRequest standing;

    /// <summary>The shell stands and is dressed.</summary>
    public event Action? ShellReady;

    /// <summary>Where the shell is put. It turns when the player aims.</summary>
    public required Transform ShellParent { get; init; }

    /// <summary>Handed in before the host wakes, like the other services. Without them everybody gets the standard launcher.</summary>
    [Inject]
    public IUpgradeablePartsProfileProvider? Profiles { get; set; }

    [Inject]
    public IWhirlixSpawnRequestProvider? SpawnRequests { get; set; }

    [Inject]
    public ISpinnerFunnelService? Funnel { get; set; }

    /// <summary>Null until the shell stands.</summary>
    public LauncherPullMechanism? PullMechanism { get; private set; }

    public Transform? ShellRoot => shell.OrNull()?.Transform;

    private IUpgradeablePartsProfileProvider PartsProfiles =>
        Profiles ??= new UpgradeablePartsProfileProvider(World.Get<SettingsStore>());

    /// <summary>Dresses the shell anew, after an upgrade or for another level, in whose colours it then is.</summary>
    public void ApplyUpgradeableParts()
    {
        if (!shell.Exists())
            return;

        shell.Apply(PartsProfiles.GetLauncherProfile(), PartsProfiles.GetLauncherUpgradeLevel());
        PaintAll(shell.Transform);
    }

    public void SetShellVisible(bool visible)
    {
        if (shell.Exists())
            shell.Object.IsActiveSelf = visible;
    }

    /// <summary>Puts up the launcher of the level that is played, if another one stands there, and dresses it.</summary>
    public async Task ShowCurrentLevelAsync()
    {
        await UpgradeableShellVisuals.PreloadAsync(World, PartsProfiles.GetLauncherProfile(), DestroyToken);
        var request = SpawnRequests?.GetCurrentLauncherShellRequest() ?? WhirlixSpawnRequest.StandardLauncher;
        if (!shell.Exists() || request != standing)
            await PutUp(request);

        ApplyUpgradeableParts();
        ShellReady?.Invoke();
    }

    protected override void OnStarted() => ShowCurrentLevelAsync().Forget("Loading the launcher");

    private static void Paint(Transform model, Material theme, params ReadOnlySpan<Material?> replaced)
    {
        foreach (var renderer in model.Object.GetAllInChildren<Renderer>(includeInactive: true))
        {
            for (var i = 0; i < renderer.Materials.Count; i++)
            {
                if (replaced.Contains(renderer.Materials[i]))
                    renderer.Materials[i] = theme;
            }
        }
    }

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
    private void PaintAll(Transform standing)
    {
        var catalog = World.Get<SettingsStore>().Get<LauncherMaterialCatalogSO>();
        var content = World.Get<ContentStore>();
        var next = content.Load<Material>(catalog.MaterialOf(Funnel?.GetCurrentFunnelLevel() ?? 1));
        if (next != theme)
            Paint(standing, next, content.Load<Material>(catalog.MasterMaterial), theme);

        theme = next;
    }

    private void PaintPart(Transform part)
    {
        if (theme is not null)
            Paint(part, theme, World.Get<ContentStore>().Load<Material>(World.Get<SettingsStore>().Get<LauncherMaterialCatalogSO>().MasterMaterial));
    }

    private void Put(SceneObject instance)
    {
        instance.Transform.SetParent(ShellParent, keepWorldPose: false);
        instance.Transform.SetLocalPose(Vector3.Zero, Quaternion.Identity);
        shell = instance.Require<UpgradeableShellVisuals>();
        shell.PartFitted += PaintPart;
        theme = null;
        PullMechanism = instance.Require<LauncherPullMechanism>();
    }
}
