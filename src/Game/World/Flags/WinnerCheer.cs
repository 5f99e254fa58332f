using Engine.Effects;
using Kestrun.Whirlix;
using QL.Sound;

namespace Game.World;

/// <summary>Confetti shoots up on both sides of a won whirlix, wherever it rolls. Whoever has won the last level sees fireworks above, too.</summary>
internal sealed class WinnerCheer : Component, IFrameUpdate
{
    private const float SecondsBetween = 0.4f;
    private const int Salvos = 5;
    private const int SalvosForAll = 12;

    private const int Papers = 36;
    private const float Aside = 3.6f;

    /// <summary>Of the whirlix, that the paper takes along. It would else be behind the camera at once.</summary>
    private const float ShareOfSpeed = 0.8f;

    private const int Sparks = 60;
    private const float SparksAhead = 17;

    /// <summary>To the right of the whirlix and above it, one after another.</summary>
    private static readonly Vector2[] Sky = [new(-5, 9), new(6, 11), new(0.5f, 13), new(-8, 12), new(4, 8), new(-2, 10)];

    private ParticleSystem confetti = null!;
    private ParticleSystem[] fireworks = [];
    private float seconds;
    private int left;
    private bool hasWonAll;

    /// <param name="wonAll">There is no further level.</param>
    public void Begin(bool wonAll) => (left, hasWonAll, seconds) = (wonAll ? SalvosForAll : Salvos, wonAll, 0);

    public void End()
    {
        left = 0;
        foreach (var system in fireworks.Append(confetti))
            system.Clear();
    }

    public void FrameUpdate()
    {
        if (left == 0 || CurrentWhirlix.Instance.Controller is not { } whirlix)
            return;

        seconds -= World.Clock.Delta;
        if (seconds > 0)
            return;

        seconds += SecondsBetween;
        left--;
        var ahead = LastRunResult.Current.EndDirection;
        var right = new Vector3(ahead.Z, 0, -ahead.X);
        var speed = whirlix.Body.Velocity * ShareOfSpeed;
        confetti.EmitAt(whirlix.Transform.Position + (right * Aside), Papers, speed);
        confetti.EmitAt(whirlix.Transform.Position - (right * Aside), Papers, speed);
        if (!hasWonAll)
            return;

        var place = Sky[left % Sky.Length];
        fireworks[left % fireworks.Length].EmitAt(
            whirlix.Transform.Position + (ahead * SparksAhead) + (right * place.X) + new Vector3(0, place.Y, 0), Sparks, speed);
        SoundService.Play(SoundPresetId.FinishCoinBlast, volume: 0.6f);
    }

    protected override void OnCreated()
    {
        confetti = FlagEffects.AddConfetti(Transform, Vector3.Zero, leanDegrees: 0);
        fireworks = FlagEffects.AddFireworks(Transform);
    }
}
