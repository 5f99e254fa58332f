/*
 * Runs once a physics step and acts only while a spinning whirlix is below the level of its lake.
 * The water depth under it then decides: none does nothing, shallows brake and splash in
 * proportion to depth, and anything deeper ends the run. For that end it works out a drag from the
 * speed and the water ahead, and hands it on with the surface level in a RunFail. Values set on
 * the lake itself win over the shared settings.
 */
using Engine.Content;
using Game.World.LandShape;
using Kestrun.Whirlix;

namespace Environment.Props;

/// <summary>Swallows a running whirlix where a lake is deep. In the shallows it only splashes and brakes.</summary>
internal sealed class WhirlixFailZone(CourseLand land, Lake lake, WaterSplash splash) : Component, IPhysicsStep
{
    /// <summary>Speed that the deepest shallows take away, a second.</summary>
    private const float ShallowDrag = 1.6f;

    /// <summary>A whirlix gets no farther through the water than this, however fast it fell in, and ends where it can sink.</summary>
    private const float CoastMeters = 5;
    private const float LeastCoastMeters = 1;
    private const float SinkingDepth = 1.2f;

    /// <summary>
    /// Read once when the zone is made; all depth tests and splashes use this level.
    /// </summary>
    private readonly float surface = land.Basins.LevelOf(lake);
    private LakeSettings settings = null!;
    private WhirlixUnderwaterDisassemblySO disassembly = null!;

    public void PhysicsStep()
    {
        // The pattern with var matches any position; it is there to name it for the height test
        // and the lines below.
        if (CurrentWhirlix.Instance.Controller is not { IsSpinning: true } whirlix || whirlix.Body.Position is var at && at.Y >= surface)
            return;

        // Being lower than the surface isn't enough: on dry ground below lake level the depth is
        // not above 0, and nothing happens.
        var depth = DepthAt(at);
        if (depth > Lake.ShallowMeters)
            Swallow(whirlix, at with { Y = surface });
        else if (depth > 0)
            Wade(whirlix, at with { Y = surface }, depth / Lake.ShallowMeters);
    }

    protected override void OnCreated() =>
        (settings, disassembly) =
            (World.Settings<RoadThingSettings>().Lake, World.Get<SettingsStore>().Get<WhirlixUnderwaterDisassemblySO>(lake.UnderwaterDisassembly));

    private void Wade(WhirlixController whirlix, Vector3 place, float share)
    {
        // The brake grows with both speed and depth: at 10 m/s and half the shallow depth it is 10
        // * 1.6 * 0.5 = 8 against the travel.
        whirlix.Body.Accelerate(whirlix.Velocity.Planar() * (-ShallowDrag * share));
        splash.Wade(place, whirlix.Velocity.Planar().Length());
    }

    private void Swallow(WhirlixController whirlix, Vector3 place)
    {
        var travel = whirlix.GetTravelDirection().Planar().NormalizedOrZero();
        // Under a drag proportional to speed, a body coasts speed / drag metres, so 20 m/s with 5
        // m of way needs 4. The bonus is a lower limit, which also covers a whirlix that hardly
        // moves.
        var drag = MathF.Max(whirlix.Velocity.Planar().Length() / WayThrough(place, travel), lake.CoastDragBonus ?? settings.CoastDragBonus);
        splash.FallIn(whirlix, place);
        whirlix.FailInZone(
            place - (travel * (lake.ShoreBackstepMeters ?? settings.ShoreBackstepMeters)),
            travel,
            new RunFail(
                surface,
                lake.CoastThroughOnFail ?? settings.CoastThroughOnFail,
                drag,
                lake.DisassembleOnFail ?? settings.DisassembleOnFail ? disassembly : null));
    }

    private float WayThrough(Vector3 place, Vector3 travel)
    {
        // Tries 5 m first and comes back in half metres until the bed there is deep enough to sink
        // in. It stops at 1 m whatever the depth, so the division by this result never meets zero.
        var way = CoastMeters;
        while (way > LeastCoastMeters && DepthAt(place + (travel * way)) < SinkingDepth)
            way -= 0.5f;

        return way;
    }

    private float DepthAt(Vector3 place) => land.Basins.WaterDepthAt(lake, place.X, place.Z, land.Height(place.X, place.Z));
}
