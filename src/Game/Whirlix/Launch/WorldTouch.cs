using Engine.Content;
using Engine.Input;
using Engine.UI;
using Game.Economy;

namespace Kestrun.Whirlix;

/// <summary>Something on the launcher that needs it on show, so that no touch may end that.</summary>
public interface IKeepsLauncherOnShow
{
    bool KeepsOnShow { get; }
}

/// <summary>
/// A touch on the world, or a key or a stick in its place, leads from the show of the launcher to the next pull. While an upgrade is still shown,
/// a tap or a key hurries that, and whoever holds pulls as soon as it is over.
/// </summary>
/// <remarks>It comes before the launcher, so that the touch that ends the show goes on as a pull.</remarks>
[ExecutionOrder(-1)]
public sealed class WorldTouch : Component, IFrameUpdate
{
    /// <summary>In canvas units. A touch that misses a button by less was not meant for the world.</summary>
    private const float NearMiss = 36;

    private WhirlixLauncherController launcher = null!;
    private PlayerInput input = null!;
    private UserInterface? userInterface;
    private WorldKey key = null!;
    private WorldStick stick = null!;
    private bool isMeant;

    [Inject]
    public UpgradeSales? Upgrades { get; set; }

    private float PixelsPerUnit => userInterface?.Space.PixelsPerUnit ?? 1;

    public void FrameUpdate()
    {
        if (input.Pointer.IsPressed)
            isMeant = !IsOnOrBesideInterface(input.Pointer.PressPosition);

        var isOnShow = launcher.CurrentWhirlix?.Phase == WhirlixPhase.Upgrade;
        key.Update();
        if (isOnShow)
            stick.Update();
        else
            stick.Cancel();

        isMeant |= key.IsPressed || stick.IsPressed;
        isMeant &= isOnShow && !IdleScreenInputGate.IsSuspendedByPopup && !DebugConsoleState.IsDebugConsoleOpen;
        if (isMeant && !IsHeldUp())
            launcher.RequestAttachedPhase();
        else if (isMeant && (key.IsPressed || IsTap()))
            Upgrades?.Hurry();

        isMeant &= input.Pointer.IsHeld || key.IsHeld || stick.IsHeld;
    }

    protected override void OnCreated()
    {
        launcher = Object.Require<WhirlixLauncherController>();
        input = World.Get<PlayerInput>();
        userInterface = World.Find<UserInterface>();
        key = new WorldKey(World);
        stick = new WorldStick(World, World.Settings<LauncherHandlingSO>());
    }

    private bool IsHeldUp() => Upgrades is { IsLocked: true } || Object.Get<IKeepsLauncherOnShow>()?.KeepsOnShow == true;

    /// <summary>Whoever draws wants to pull.</summary>
    private bool IsTap() =>
        input.Pointer.IsReleased && Vector2.Distance(input.Pointer.Position, input.Pointer.PressPosition) < NearMiss * PixelsPerUnit;

    private bool IsOnOrBesideInterface(Vector2 place)
    {
        for (var i = 0; userInterface is not null && i < 9; i++)
        {
            var aside = new Vector2((i % 3) - 1, (i / 3) - 1) * NearMiss * PixelsPerUnit;
            if (userInterface.TopmostAt(place + aside) is not null)
                return true;
        }

        return false;
    }
}
