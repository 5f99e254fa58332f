using Engine.Audio;
using Engine.Haptics;
using Engine.Platform;

namespace Game.Core;

/// <summary>
/// Where the game's parts talk without knowing each other: screens, scene objects and everything else that no container
/// hands its services to. Used on the main thread only.
/// </summary>
/// <remarks>
/// A member is an event (<c>GameEvents.IdleWorldBuilt.Raise()</c>), a query, answered by whoever added its function
/// last and 0, false or null without an answer, or a shared value. Listeners add their handler when they are enabled and
/// remove the same one when they are disabled; the lists would otherwise keep them alive.
/// </remarks>
public static partial class GameEvents
{
    static GameEvents() => StaticState.OnReset(Reset);

    // Boot, scenes and game modes

    /// <summary>False from the start of an idle build until the world stands; no tutorial begins before.</summary>
    public static bool IsIdleWorldReady;

    /// <summary>The terrain of the idle world is in place.</summary>
    public static Action? IdleWorldBuilt;

    /// <summary>The idle scene is on the screen and can be played.</summary>
    public static Action? IdleSceneReady;

    /// <summary>Asks for the next level. The raiser makes the advance itself when nobody listens.</summary>
    public static Action? LevelAdvanceRequested;

    /// <summary>
    /// The player's saved values may be others now: of another level, read again, or deleted. <c>SavedProgress.Reload</c> reads them all and then
    /// raises this.
    /// </summary>
    public static Action? ReloadLevelData;

    /// <summary>The player's data was wiped.</summary>
    public static Action? SaveDataCleared;

    public static Action<SceneType>? ChangeScene;
    public static Action<SceneType>? ChangeSceneAdditive;
    public static Action<SceneType>? AdditiveSceneActivated;
    public static Action<SceneType>? UnloadScene;
    public static Action<SceneType[]>? UnloadScenes;

    /// <summary>The flag tells whether the scene becomes the active one.</summary>
    public static Action<SceneType, bool>? LoadAdditiveScene;

    public static Func<List<SceneType>>? GetLoadedScenes;

    /// <summary>A transition covers the screen; mode switches wait for its end.</summary>
    public static bool IsTransitionShowing;

    // Connectivity, sound and vibration

    public static Action? ConnectionLost;
    public static Action? ConnectionRestored;
    public static Action? RetryConnection;

    /// <summary>True when sound was switched on.</summary>
    public static Action<bool>? SoundEnabledChanged;

    /// <summary>Whose ears the player has.</summary>
    public static Func<AudioListener?>? AudioListenerProvider;

    /// <summary>A single impact, for those who know no preset.</summary>
    public static Action<HapticType>? HapticRequested;

    /// <summary>Empties every slot, so that a second game can start in the same process.</summary>
    public static void Reset()
    {
        foreach (var field in typeof(GameEvents).GetFields())
            field.SetValue(null, field.FieldType.IsValueType ? Activator.CreateInstance(field.FieldType) : null);

        (IsGoldDisplayHeld, IsEnergyDisplayHeld) = (false, false);
        AreQuestsInitialized = true;
        IncomeBoostMultiplier = 1;
        DebugEnergyTimeAdded = null;
        ShopSectionToShow = ShopSectionType.None;
    }
}
