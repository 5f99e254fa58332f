using BrenvicV3;
using Engine.Content;
using Environment.Props;
using Game.Economy;
using Game.Levels;
using Game.World.LandShape;
using Game.World.Things;
using Kestrun.Whirlix;
using QuarletSDK.ParameterSystem;
using RemoteConfig;
using Scriptables;

namespace Environment.Collectables;

/// <summary>
/// The coins and diamonds of a level. What a whirlix comes near to belongs to the player, and is gone from the level until its record is
/// cleared; only <see cref="ReturningCoins"/> take the place of some. A won whirlix still takes what it rolls through.
/// </summary>
public sealed class CollectableManager : Component, IPhysicsStep
{
    /// <summary>From the whirlix's axis. So it draws them to itself in the last metre, and nobody has to hit them squarely.</summary>
    private const float Reach = 1.6f;

    /// <summary>After a ramp: a flight can't be steered, and those of slow and of fast whirlixes differ.</summary>
    private const float ReachInFlight = 2.5f;
    private const float WhirlixHeight = 1.2f;

    /// <summary>Metres. Whoever is further away a step later was put there, and has met nothing between.</summary>
    private const float LongestStep = 10;

    private readonly CollectableRow row;
    private readonly CollectSound sound = new();
    private WhirlixRunCollectMotion motion = null!;
    private Vector3? before;
    private double coinFactor = 1;

    /// <param name="coinWorth">Of coins that don't say it themselves.</param>
    public CollectableManager(IEnumerable<Pickup> pickups, CourseLand land, double coinWorth = 1) =>
        row = new CollectableRow(pickups, land, coinWorth);

    [Inject]
    public CollectedCollectablesPersistence? Collected { get; set; }

    [Inject("collectableName")]
    public GenericParameter<string>? ReportedName { get; set; }

    [Inject("collectableId")]
    public GenericParameter<string>? ReportedId { get; set; }

    [Inject]
    public IRemoteConfig? Remote { get; set; }

    [Inject]
    public LevelAdvanceCoordinator? Levels { get; set; }

    /// <summary>Without it, coins are worth what the level's file says.</summary>
    [Inject]
    public ILevelSettingsProvider? Prices { get; set; }

    public int Count => row.All.Length;

    /// <summary>Coins and diamonds that are still to be had.</summary>
    public int Left => row.All.Count(static thing => thing.IsLeft);

    /// <summary>The diamonds that are still to be had, in their order along the course.</summary>
    public IEnumerable<LevelGemCollectableDefinition> GetUncollectedGems() =>
        row.All.Where(static thing => thing is { IsDiamond: true, IsPlain: false, IsLeft: true })
            .Select(static thing => new LevelGemCollectableDefinition(thing.Id, thing.Place.Z));

    /// <summary>The place of the first thing between two places along the course that can be had without a jump.</summary>
    public Vector3? NextOnGround(float fromZ, float toZ)
    {
        foreach (var thing in row.Between(fromZ, toZ))
        {
            if (thing is { IsLeft: true, IsOnGround: true })
                return thing.Place;
        }

        return null;
    }

    /// <summary>In steps, so that what a run finds doesn't depend on the pictures of it.</summary>
    public void PhysicsStep()
    {
        if (CurrentWhirlix.Instance.Controller is not { } whirlix || !whirlix.Phase.IsMoving())
        {
            before = null;
            return;
        }

        var here = whirlix.Transform.Position;
        var from = before is { } last && Vector3.Distance(last, here) < LongestStep ? last : here;
        before = here;
        var usual = whirlix.Flight.IsOn ? ReachInFlight : Reach;
        var reach = MathF.Max(usual, row.LongestReach);
        foreach (var thing in row.Between(MathF.Min(from.Z, here.Z) - reach, MathF.Max(from.Z, here.Z) + reach))
        {
            if (!thing.IsLeft || !IsWithin(thing.Reach ?? usual, thing.Middle, from, here))
                continue;

            if (thing.IsPlain)
                Touch(thing, whirlix);
            else
                Take(thing);
        }
    }

    protected override void OnCreated()
    {
        Object.Add(new CollectableRenderer(row));
        motion = Object.Add(new WhirlixRunCollectMotion { Arrived = Pay });
        // Kept, since a win moves the player's prices on while the whirlix still rolls here.
        coinFactor = Prices?.CoinFactor ?? 1;
        foreach (var thing in row.All)
            thing.IsCollected = Collected?.IsCollected(thing.Id) == true;

        ReturnCoins();
    }

    protected override void OnEnabled()
    {
        GameEvents.SaveDataCleared += BringBack;
        CurrentWhirlix.Instance.RunReset += EndRun;
        Remote?.AddFetchedListener(FollowRails);
        FollowRails();
    }

    protected override void OnDisabled()
    {
        GameEvents.SaveDataCleared -= BringBack;
        CurrentWhirlix.Instance.RunReset -= EndRun;
        Remote?.RemoveFetchedListener(FollowRails);
    }

    /// <param name="from">Where the whirlix was a step ago.</param>
    private static bool IsWithin(float reach, Vector3 thing, Vector3 from, Vector3 to)
    {
        var way = to - from;
        var nearest = from + (way * Numbers.Clamp01(Vector3.Dot(thing - from, way) / MathF.Max(way.LengthSquared(), 1e-6f)));
        var gap = thing - nearest;
        gap.Y -= Math.Clamp(gap.Y, 0, WhirlixHeight);
        return gap.LengthSquared() < reach * reach;
    }

    private void Tell(Collectable thing, IRunDiamondCounter? run)
    {
        if (thing.IsDiamond)
        {
            SaveStore.WriteNow();
            run?.Add((int)thing.Worth);
            GameEvents.CollectableCollected.Raise(thing.Id);
        }
        else
        {
            run?.AddCoins(WorthOf(thing));
            GameEvents.RunCoinCollected.Raise(WorthOf(thing));
        }
    }

    private void Take(Collectable thing)
    {
        thing.IsCollected = true;
        if (motion.TryFlyToCounter(thing))
            return;

        Pay(thing);
        motion.FlyToWhirlix(thing);
    }

    /// <summary>Pays for a plain diamond, without anything else.</summary>
    private void Touch(Collectable thing, WhirlixController whirlix)
    {
        var (step, last) = (World.Clock.StepCount, thing.TouchedInStep);
        thing.TouchedInStep = step;
        if (!whirlix.IsSpinning || last == step - 1)
            return;

        thing.IsCollected = !thing.StaysWhenTaken;
        GameEvents.AddGold.Raise(thing.Worth);
        whirlix.Services.Diamonds?.Add((int)thing.Worth);
    }

    private void Pay(Collectable thing)
    {
        // A win has already moved the player's records and coins on to the next level, and reports would name that.
        var isWon = CurrentWhirlix.Instance.Phase == WhirlixPhase.Win;
        // Together, so that nobody ever owns a coin that still stands there, or lacks one that is gone.
        using (SaveStore.ChangeTogether())
        {
            if (!isWon && !thing.IsSmall)
                Collected?.MarkCollected(thing.Id);

            if (thing.IsDiamond)
                GameEvents.AddGold.Raise(thing.Worth);
            else if (Levels is not { IsPrepared: true })
                GameEvents.AddMoney.Raise(WorthOf(thing));
        }

        sound.Play(thing.IsDiamond, World.Clock.Time);
        if (!isWon)
            Report(thing);

        Tell(thing, CurrentWhirlix.Instance.Controller?.Services.Diamonds);
    }

    private void Report(Collectable thing)
    {
        if (ReportedName is null || ReportedId is null)
            return;

        (ReportedName.Value, ReportedId.Value) = (thing.IsDiamond ? "gem" : "coin", thing.Id);
        BrenvicAPI.TrackEvent("collectableClaim");
    }

    /// <summary>What hangs above a rail is only there with it.</summary>
    private void FollowRails()
    {
        foreach (var thing in row.All)
            thing.IsHidden = thing.IsAboveRail && Remote?.ShowsRails() == false;
    }

    private double WorthOf(Collectable thing) => thing.IsDiamond ? thing.Worth : thing.Worth * coinFactor;

    /// <summary>What hasn't reached its counter stands there as it was.</summary>
    private void EndRun()
    {
        motion.Drop();
        ReturnCoins();
    }

    private void ReturnCoins()
    {
        var returning = World.Settings<CollectableSettings>().ReturningCoins;
        foreach (var thing in row.All)
            thing.Return(returning);
    }

    private void BringBack()
    {
        motion.Drop();
        foreach (var thing in row.All)
            thing.Renew();
    }
}

/// <summary>A diamond that is still to be had.</summary>
/// <param name="SortKeyZ">Where it lies along the course.</param>
public readonly record struct LevelGemCollectableDefinition(string Id, float SortKeyZ);
