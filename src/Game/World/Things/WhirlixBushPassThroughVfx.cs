/*
 * Answers a moving whirlix that enters a bush's trigger with a rustle, flying leaves and either a
 * swinging or a vanishing crown. TriggerEntered sifts the contacts, then hands over to ThrowLeaves
 * and, unless the bush bursts, to Swing. Limits set on the bush itself win over those of the
 * world's settings. The first accepted hit of a run subscribes to RunReset, whose handler makes
 * the bush ready again and unsubscribes.
 */
using Engine.Content;
using Engine.Effects;
using Engine.Motion;
using Engine.Physics;
using Kestrun.Whirlix;
using QL.Sound;

namespace Environment.Props;

/// <summary>Lets a bush duck, swing and lose some leaves when the whirlix rushes through it.</summary>
/// <param name="crown">What moves. It stands on the ground.</param>
/// <param name="bush">As its level has it.</param>
public sealed class WhirlixBushPassThroughVfx(Transform crown, Bush bush) : Component, ITriggerListener
{
    private const int Leaves = 14;
    private const int LeavesOfBurst = 54;
    private const int Berries = 3;
    private const float DuckSeconds = 0.08f;

    /// <summary>Degrees to and fro, and how long each swing takes.</summary>
    private static readonly (float Degrees, float Seconds)[] Swings = [(12, 0.12f), (-7, 0.14f), (3, 0.12f), (0, 0.12f)];

    /// <summary>
    /// Minus infinity lets the first hit pass any finite cooldown, even at clock time 0.
    /// </summary>
    private double lastPlay = double.NegativeInfinity;
    private bool hasPlayed;

    private BushSettings Settings => field ??= World.Settings<RoadThingSettings>().Bush;

    private float Cooldown => bush.RetriggerCooldownSeconds ?? Settings.RetriggerCooldownSeconds;

    private float MinSpeedKmh => bush.MinSpeedKmh ?? Settings.MinSpeedKmh;

    /// <summary>
    /// A bush that bursts is done after one hit, whatever OneShotPerRun says, since its crown is
    /// hidden until the reset.
    /// </summary>
    private bool IsDone => hasPlayed && (bush.BurstsApart || (bush.OneShotPerRun ?? Settings.OneShotPerRun));

    public void TriggerEntered(Collider own, Collider other)
    {
        // A touch refused here leaves lastPlay alone, so brushing the bush too slowly doesn't
        // start the cooldown.
        if (other.IsTrigger || World.Clock.Time - lastPlay < Cooldown || IsDone
            || other.Body?.Object.Get<WhirlixController>() is not { } whirlix || !whirlix.Phase.IsMoving()
            || whirlix.GetPlanarSpeedKmh() < MinSpeedKmh)
        {
            return;
        }

        lastPlay = World.Clock.Time;
        // Only the first hit of a run subscribes; otherwise each further hit would add the handler
        // once more.
        if (!hasPlayed)
        {
            hasPlayed = true;
            // Heard also while its tile sleeps.
            CurrentWhirlix.Instance.RunReset += WaitForNextRun;
        }

        SoundService.Play(SoundPresetId.BushRustle);
        ThrowLeaves(whirlix.Velocity);
        if (bush.BurstsApart)
            crown.Object.IsActiveSelf = false;
        else
            Swing(whirlix.GetTravelDirection());
    }

    protected override void OnDestroyed() => CurrentWhirlix.Instance.RunReset -= WaitForNextRun;

    /// <summary>
    /// Clearing hasPlayed and unsubscribing belong together: the next hit subscribes anew, so there
    /// is at most one subscription.
    /// </summary>
    private void WaitForNextRun()
    {
        CurrentWhirlix.Instance.RunReset -= WaitForNextRun;
        (hasPlayed, lastPlay) = (false, double.NegativeInfinity);
        crown.Object.IsActiveSelf = true;
    }

    private void ThrowLeaves(Vector3 velocity)
    {
        // These emitters are fetched per world, not owned by the bush, so the colours are set anew
        // before each emission.
        var effects = PropEffects.Of(World);
        var (leaf, berry) = Colors(bush.Kind);
        var middle = crown.TransformPoint(new Vector3(0, 0.7f, 0));
        (effects.Leaves.StartColors, effects.Berries.StartColor) = (leaf, berry);
        // What bursts flies along, or the camera would have passed it at once.
        var (leaves, share) = bush.BurstsApart ? (LeavesOfBurst, 0.75f) : (Leaves, 0.35f);
        // Leaves of a burst keep 0.75 of the velocity: at 20 m/s they fly on at 15, those of a
        // swing at 7.
        effects.Leaves.EmitAt(middle, leaves, (velocity * share) + new Vector3(0, 2, 0));
        if (bush.BurstsApart)
            return;

        effects.Berries.EmitAt(middle, Berries, (velocity * 0.35f) + new Vector3(0, 3, 0));
    }

    private void Swing(Vector3 direction)
    {
        var tweens = World.Get<Tweens>();
        // A second hit may come in mid-swing. The old tweens are stopped first, and the scale is
        // reset because they may have left the crown squashed.
        tweens.Kill(crown);
        crown.LocalScale = Vector3.One;
        // Level and square to the travel, in the bush's own space, so that positive degrees tip
        // the top the way the whirlix goes.
        var axis = Vector3.Cross(Vector3.UnitY, Transform.InverseTransformDirection(direction)).NormalizedOrZero();
        var motion = tweens.Sequence()
            .Append(crown.ScaleTo(new Vector3(1.08f, 0.8f, 1.08f), DuckSeconds).WithEase(Ease.OutQuad))
            .Append(crown.ScaleTo(1, 0.3f).WithEase(Ease.OutBack));
        // The swings overlap the duck: they start at 0.04 s and follow one another at 0.16, 0.30
        // and 0.42, ending upright at 0.54.
        var at = DuckSeconds / 2;
        foreach (var (degrees, seconds) in Swings)
        {
            motion.Insert(at, crown.RotateLocalTo(Rotations.AngleAxis(degrees, axis), seconds).WithEase(Ease.InOutSine));
            at += seconds;
        }
    }

    private static (ColorGradient Leaves, Color Berries) Colors(BushKind kind) => kind switch
    {
        BushKind.Snow => (SnowLeaves, Color.FromHex("FF2D46")),
        BushKind.Dry => (DryLeaves, Color.FromHex("FF5FA8")),
        BushKind.Autumn or BushKind.LeafHeap => (AutumnLeaves, Color.FromHex("8E2F7A")),
        BushKind.Hay => (Straw, Color.FromHex("FFF3CE")),
        BushKind.Snowman => (Snow, Color.FromHex("FF8A1F")),
        _ => (FreshLeaves, Color.FromHex("FF2D46")),
    };

    private static readonly ColorGradient FreshLeaves = ColorGradient.Fade(Color.FromHex("3FA82A"), Color.FromHex("B4F25A"));
    /// <summary>
    /// The short step from 0.5 to 0.6 keeps green and white apart instead of blending them over the
    /// whole range.
    /// </summary>
    private static readonly ColorGradient SnowLeaves = new((0, Color.FromHex("1F9A63")), (0.5f, Color.FromHex("5FD48A")), (0.6f, Color.White));
    private static readonly ColorGradient DryLeaves = ColorGradient.Fade(Color.FromHex("B5792F"), Color.FromHex("F0C062"));
    private static readonly ColorGradient Straw = ColorGradient.Fade(Color.FromHex("E0A030"), Color.FromHex("FFE488"));
    private static readonly ColorGradient Snow = ColorGradient.Fade(Color.FromHex("D3E4FC"), Color.White);
    private static readonly ColorGradient AutumnLeaves = ColorGradient.Fade(Color.FromHex("D8431F"), Color.FromHex("F8B030"));
}
