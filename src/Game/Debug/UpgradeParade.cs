using Autofac;
using Engine.Content;
using Engine.Input;
using Engine.UI;
using Game.Flow;
using ImGuiNET;
using Kestrun.Whirlix.UpgradeableParts;
using Kestrun.Whirlix.UpgradePresentation;
using Managers.Installer;

namespace Game.Debug;

/// <summary>
/// Shows all upgrades that bring parts one after another, in the world of a level and from its own parts on:
/// <c>./play --scene upgrades --level 3</c>. Right goes on to the next, Left shows the same again, Down slows the game to a quarter.
/// The first begins 1 s after the idle screen stands, the others <see cref="Seconds"/> after each other; <c>scripts/upgrade-pictures</c>
/// counts on it.
/// </summary>
public sealed class UpgradeParade(int level) : Component, IFrameUpdate
{
    public const string SceneName = "upgrades";

    private const double Seconds = 4;
    private const float SlowMotion = 0.25f;

    private readonly List<Milestone> milestones = [];
    private PlayerInput input = null!;
    private string caption = "";
    private int next;
    private double nextTime;

    public static void Register(SceneManager scenes, int level) => scenes.Register(SceneName, (root, _, _) =>
    {
        BootScenes.BuildPreInit(root);
        new SceneObject("Upgrade Parade", root.World.Scenes.Persistent).Add(new UpgradeParade(level));
        return Task.CompletedTask;
    });

    public void FrameUpdate()
    {
        if (input.IsPressed(Key.Down))
            World.Clock.TimeScale = World.Clock.TimeScale < 1 ? 1 : SlowMotion;

        var isRepeated = input.IsPressed(Key.Left);
        if (!isRepeated && !input.IsPressed(Key.Right))
            return;

        nextTime = World.Clock.Time;
        if (isRepeated)
            next = Math.Max(next - 1, 0);
    }

    protected override void OnCreated()
    {
        input = World.Get<PlayerInput>();
        var settings = World.Get<SettingsStore>();
        // Also when somebody tests one of their levels, all are shown.
        var profiles = settings.Keys<UpgradeablePartsProfileSO>()
            .Select(key => settings.Get<UpgradeablePartsProfileSO>(key) with { TestUpgradeLevelActive = false })
            .OrderBy(profile => profile.Id < level).ThenBy(profile => profile.Id).ThenByDescending(profile => profile.DeviceKind).ToList();
        foreach (var shown in profiles)
        {
            // The whirlix of later rounds has no launcher of its own.
            var other = profiles.Where(profile => profile.DeviceKind != shown.DeviceKind).MinBy(profile => Math.Abs(profile.Id - shown.Id))!;
            var upgrades = Enumerable.Range(0, shown.Slots.Count).Select(shown.GetSlotUnlockLevel).Where(static upgrade => upgrade > 0);
            milestones.AddRange(upgrades.Distinct().Order().Select(upgrade => new Milestone(shown, other, upgrade)));
        }
    }

    protected override void OnEnabled()
    {
        GameEvents.IdleSceneReady += Begin;
        World.Get<DebugWindows>().Drawing += DrawCaption;
    }

    protected override void OnDisabled()
    {
        GameEvents.IdleSceneReady -= Begin;
        World.Get<DebugWindows>().Drawing -= DrawCaption;
    }

    private void Begin()
    {
        nextTime = World.Clock.Time + 1;
        PlayAsync().Forget("The parade of upgrades");
    }

    private async Task PlayAsync()
    {
        while (true)
        {
            await World.Tasks.Until(() => World.Clock.Time >= nextTime, DestroyToken);
            // What a key has cut short ends first.
            await World.Tasks.NextFrame(DestroyToken);
            nextTime += Seconds;
            var milestone = milestones[next++ % milestones.Count];
            // Its own services, dressed as the milestone wants it. They end with it, also in the midst of its scene.
            using var services = ManagerInstaller.MainContainer!.BeginLifetimeScope(builder =>
            {
                builder.RegisterInstance(milestone).As<IUpgradeablePartsProfileProvider>();
                builder.RegisterType<MilestonePartApplier>().SingleInstance();
                builder.RegisterType<UpgradePresentationSequencer>().SingleInstance();
            });
            Show(milestone, services);
            await World.Tasks.Until(() => World.Clock.Time >= nextTime, DestroyToken);
        }
    }

    private void Show(Milestone milestone, ILifetimeScope services)
    {
        var parts = services.Resolve<MilestonePartApplier>();
        World.FindFirst<LauncherVisualHost>()!.Profiles = milestone;
        parts.ApplyEndState(UpgradeableDeviceKind.Launcher);
        parts.ApplyEndState(UpgradeableDeviceKind.Spinner);
        caption = $"{milestone.Type} {milestone.Shown.Id}, upgrade {milestone.Upgrade}";
        services.Resolve<UpgradePresentationSequencer>().PlayUpgrade(milestone.Type, milestone.Upgrade - 1, milestone.Upgrade);
        milestone.IsBought = true;
    }

    private void DrawCaption()
    {
        DebugWindows.BeginArea("Upgrade", new Vector2(10, 10), new Vector2(230, 34), takesPointer: false);
        ImGui.Text(caption);
        ImGui.End();
    }

    /// <summary>Both devices just before and after an upgrade of one.</summary>
    private sealed class Milestone(UpgradeablePartsProfileSO shown, UpgradeablePartsProfileSO other, int upgrade) : IUpgradeablePartsProfileProvider
    {
        public ThreeButtonUpgradeType Type =>
            shown.DeviceKind == UpgradeableDeviceKind.Launcher ? ThreeButtonUpgradeType.LAUNCHER : ThreeButtonUpgradeType.SPINNER;

        public int Upgrade => upgrade;

        public UpgradeablePartsProfileSO Shown => shown;

        public bool IsBought { get; set; }

        private int Level => IsBought ? upgrade : upgrade - 1;

        public UpgradeablePartsProfileSO GetSpinnerProfile() => ProfileOf(UpgradeableDeviceKind.Spinner);

        public UpgradeablePartsProfileSO GetLauncherProfile() => ProfileOf(UpgradeableDeviceKind.Launcher);

        public int GetSpinnerUpgradeLevel() => Level;

        public int GetLauncherUpgradeLevel() => Level;

        private UpgradeablePartsProfileSO ProfileOf(UpgradeableDeviceKind device) => shown.DeviceKind == device ? shown : other;
    }
}
