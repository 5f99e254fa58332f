using Engine.Haptics;
using Engine.Motion;
using Engine.UI;
using MirelleAPI.Scripts.Builders;
using QL.Haptic;
using QL.Sound;

namespace UI.Animation.Currency;

/// <summary>Lets icons pop out of a place, one after the other, and fly to a counter.</summary>
/// <remarks>Game time may stand still below a popup, so icons follow the clock that never stops.</remarks>
public sealed class CurrencyFlyAnimatorService(GameWorld world, CurrencyFlySettings settings) : IDisposable
{
    /// <summary>Above all popups, below the screens that cover everything.</summary>
    internal const int SortingOrder = 99;

    private const float GrowSeconds = 0.33f;
    private const float PopSeconds = 0.15f;

    /// <summary>Then the sound of their landing climbs a step of the scale, so that a reward is heard to grow.</summary>
    private const int IconsAStep = 2;

    private readonly Random random = new(1);
    private CancellationTokenSource transfers = new();
    private Canvas? sky;

    /// <summary>Icons fly on it.</summary>
    internal Canvas Sky => sky.OrNull() ?? (sky = MakeSky());

    /// <summary>Ends when the last icon has landed.</summary>
    /// <param name="source">On the interface canvas, like <see cref="UiRect.WorldCenter"/>.</param>
    /// <param name="land">Called for each icon that arrives.</param>
    public Task AnimateCurrencyTransfer(
        RewardType type, ScreenType screen, Vector2 source, UiRect target, int iconCount, Action land, CancellationToken cancellation)
    {
        var counter = settings.Of(type, screen);
        // Asked now, since the counter's screen may close meanwhile.
        var (place, size) = (target.WorldCenter, target.Size * counter.ScaleFactor);
        var flights = new Task[iconCount];
        var landed = 0;
        var sound = type == RewardType.Energy ? SoundPresetId.EnergyLand : SoundPresetId.CoinLand;
        for (var i = 0; i < iconCount; i++)
            flights[i] = FlyAsync(i, $"Flying{type}", counter, source, place, size, Land, cancellation);

        return Task.WhenAll(flights);

        void Land()
        {
            HapticService.PlayType(HapticType.Light);
            SoundService.Play(sound, pitch: SoundScale.PitchAt(landed++ / IconsAStep));
            land();
        }
    }

    /// <summary>Takes all icons away that are still on their way, the newest first. What they bring is the player's already.</summary>
    public void CancelAllTransfers()
    {
        transfers.Cancel();
        transfers.Dispose();
        transfers = new CancellationTokenSource();
    }

    public void Dispose() => transfers.Cancel();

    private async Task FlyAsync(
        int number, string pool, CounterSettings counter, Vector2 source, Vector2 target, Vector2 size, Action land, CancellationToken cancellation)
    {
        using var either = CancellationTokenSource.CreateLinkedTokenSource(cancellation, transfers.Token);
        await world.Tasks.Delay((number + 1) * counter.DelayBetweenCurrencies, ClockKind.Unscaled, either.Token);
        var icon = ProjectBuilder.GetObjectFromPool(pool, Sky.Transform, new Vector3(source, 0), scale: Vector3.Zero);
        try
        {
            icon.Require<UiRect>().Size = size;
            await Move(icon.Transform, source, target, settings.Duration * counter.AnimationSpeedMultiplier).WaitForEnd(either.Token);
        }
        finally
        {
            ProjectBuilder.ReleaseObjectToPool(pool, icon);
        }

        land();
    }

    private Sequence Move(Transform icon, Vector2 source, Vector2 target, float seconds)
    {
        var away = source == target ? Vector2.UnitY : Vector2.Normalize(source - target);
        var turn = float.DegreesToRadians(float.Lerp(-75, 75, random.NextSingle()));
        var popped = source + (Vector2.Transform(away, Matrix3x2.CreateRotation(turn)) * float.Lerp(40, 80, random.NextSingle()));
        return world.Get<Tweens>().Sequence().Unscaled().LinkedTo(icon.Object)
            .Append(icon.MoveTo(new Vector3(popped, 0), PopSeconds).WithEase(Ease.OutQuad))
            .Join(icon.ScaleTo(1, GrowSeconds).WithEase(Ease.OutCirc))
            .Insert(PopSeconds, icon.MoveTo(new Vector3(target, 0), seconds).WithEase(Ease.InOutCubic));
    }

    private Canvas MakeSky()
    {
        var canvas = new SceneObject("FlyingIcons", world.Scenes.Persistent).Add(new Canvas { SortingOrder = SortingOrder });
        canvas.Rect.Fill();
        return canvas;
    }
}
