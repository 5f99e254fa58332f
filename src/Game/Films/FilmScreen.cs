using Engine.Motion;
using Engine.UI;
using QL.Sound;

namespace Game.Films;

/// <summary>How a film is shown.</summary>
/// <param name="HasReward">The player gets something for it, and may leave it at any time.</param>
/// <param name="Pays">The reward comes, or it fails in spite of all.</param>
internal sealed record FilmShow(Film Film, bool HasReward, bool Pays, FilmNetworkSettings Settings);

/// <summary>Plays one film above everything else, while the game rests. It goes by itself.</summary>
internal sealed class FilmScreen(FilmShow show) : Component, IFrameUpdate
{
    /// <summary>Above all screens, below the ring around what keys press.</summary>
    private const int SortingOrder = 900;

    /// <summary>Behind the veil, until shaders and pictures are ready.</summary>
    private const int HiddenFrames = 4;

    private const float VeilSeconds = 0.15f;
    private const float IrisSeconds = 0.5f;
    private const float LossSeconds = 0.55f;

    /// <summary>Of the hole through which one sees the hero when the reward is shown.</summary>
    private const float Portrait = 0.4f;

    private const float PortraitMetres = 17;

    private static readonly Vector3 HeroMiddle = new(0, 0.95f, 0);

    /// <summary>Above the hero's foot, so that there is room for the reward.</summary>
    private static readonly Vector3 PortraitMiddle = new(0, 2.3f, 0);

    private FilmClock clock = null!;
    private SceneObject place = null!;
    private FilmStage stage = null!;
    private FilmFrame frame = null!;
    private bool isLeft;

    /// <summary>The player has seen it all, and the reward is paid.</summary>
    public event Action? Earned;

    /// <summary>The last that is heard of it, whatever has ended it.</summary>
    public event Action? Gone;

    /// <summary>Throws when the film can't be shown, and the game goes on.</summary>
    public static FilmScreen Open(GameWorld world, FilmShow show)
    {
        var root = new SceneObject("Film", world.Scenes.Persistent);
        try
        {
            var screen = root.Add(new FilmScreen(show));
            screen.Begin();
            return screen;
        }
        catch
        {
            root.Destroy();
            throw;
        }
    }

    public void FrameUpdate()
    {
        if (!place.Exists())
            return;

        stage.Script.Advance();
        frame.Progress = stage.Script.Share;
        if (stage.Hero is { } hero)
            stage.Iris.LookAt(hero.Transform.TransformPoint(HeroMiddle));
    }

    protected override void OnDestroyed()
    {
        stage?.Script.Stop();
        Gone?.Invoke();
    }

    private void Begin()
    {
        // Before the game falls silent.
        var volume = SoundService.SoundEffectsEnabled ? SoundService.SoundEffectsVolume : 0;
        clock = new FilmClock(World.Clock, show.Settings);
        place = new SceneObject("Stage", Transform, active: false) { Layer = Layers.Film };
        stage = new FilmStage(place, show.Film.Colors, clock, volume);
        show.Film.Direct(stage);
        frame = new FilmFrame(new SceneObject("Frame", Transform).Add(new Canvas { SortingOrder = SortingOrder }).Rect.Fill(), show.HasReward);
        frame.Cross.Clicked += Leave;
        place.Add(new Intermission(stage.Camera, SortingOrder));
        place.IsActiveSelf = true;
        PlayAsync().Forget("A film");
    }

    private void Leave()
    {
        if (isLeft)
            return;

        isLeft = true;
        // Whoever loses a reward hears that instead.
        if (!show.HasReward || stage.Script.IsOver)
            stage.Sounds.Play(SoundPresetId.BackButton);
    }

    private async Task PlayAsync()
    {
        try
        {
            await RaiseCurtain();
            await World.Tasks.Until(() => isLeft || stage.Script.IsOver, DestroyToken);
            if (show.HasReward)
                await (stage.Script.IsOver && show.Pays ? ShowReward() : ShowLoss());

            // Or the next scene would be heard to begin behind the iris.
            clock.IsRunning &= !isLeft;
            await stage.Iris.To(Iris.Closed, IrisSeconds / 2).WaitForEnd(DestroyToken);
            await LowerCurtain();
        }
        finally
        {
            Object.Destroy();
        }
    }

    private async Task RaiseCurtain()
    {
        stage.Iris.Width = Iris.Closed;
        frame.Cross.Object.IsActiveSelf = show.HasReward;
        for (var i = 0; i < HiddenFrames; i++)
            await World.Tasks.NextFrame(DestroyToken);

        clock.IsRunning = true;
        frame.FadeVeil(0, VeilSeconds);
        stage.Iris.To(Iris.Open, IrisSeconds).WithEase(Ease.InQuad);
        if (!show.HasReward)
            ShowCrossLater().Forget("The cross of a film");
    }

    /// <summary>The game comes out of the dark again.</summary>
    private async Task LowerCurtain()
    {
        frame.Clear();
        place.Destroy();
        await frame.FadeVeil(0, VeilSeconds).WaitForEnd(DestroyToken);
    }

    private async Task ShowCrossLater()
    {
        await World.Tasks.Delay(show.Settings.CrossSeconds / show.Settings.Pace, ClockKind.Unscaled, DestroyToken);
        frame.Cross.Object.IsActiveSelf = true;
    }

    private async Task ShowLoss()
    {
        clock.IsRunning = false;
        stage.Sounds.Play(SoundPresetId.Locked);
        frame.ShowLoss(LossSeconds);
        await World.Tasks.Delay(LossSeconds, ClockKind.Unscaled, DestroyToken);
    }

    private async Task ShowReward()
    {
        Earned?.Invoke();
        stage.Sounds.Play(SoundPresetId.Success);
        stage.Iris.To(Portrait, IrisSeconds).WithEase(Ease.OutBack, 1);
        if (stage.Hero is { } hero)
            stage.ViewTo(new FilmView(hero.Transform.Position + PortraitMiddle, PortraitMetres), IrisSeconds).WithEase(Ease.OutQuad).Unscaled();

        frame.ShowReward();
        frame.Anywhere.Clicked += Leave;
        var end = World.Clock.UnscaledTime + (show.Settings.RewardSeconds / show.Settings.Pace);
        await World.Tasks.Until(() => isLeft || World.Clock.UnscaledTime >= end, DestroyToken);
    }
}
