using Engine.Preferences;

namespace Game.Levels;

/// <summary>
/// The game was started at another level than the player's own, as if they had come that far. Wins lead on from there, but the next start
/// without that goes on where the player really is. All else that they get is kept.
/// </summary>
public sealed class LevelVisit
{
    /// <summary>Each says in its way which level is played.</summary>
    private static readonly string[] Place = ["SpinnerFunnelLevelId", "LevelAbFunnelSlotId", "CurrentLevelID", "IdleVisualLevel"];

    /// <summary>Null for a damaged one.</summary>
    private readonly int? ownLevel;

    /// <param name="preferences">Nobody has read them yet.</param>
    public LevelVisit(int level, PreferenceStore preferences)
    {
        ownLevel = int.TryParse(preferences.GetString(Place[0], "1"), CultureInfo.InvariantCulture, out var own) && own > 0 ? own : null;
        preferences.KeepInFile([.. Place, "ReachedMaxLevelID", IdleVisualLevelCounter.FormerKey]);
        preferences.Delete(IdleVisualLevelCounter.FormerKey);
        // Packs may still bring levels, so the game finds out by the others which one it is, and in which round.
        preferences.SetString(Place[0], "0");
        preferences.SetString(Place[1], "0");
        foreach (var key in Place.AsSpan(2))
            preferences.SetString(key, level.ToString(CultureInfo.InvariantCulture));
    }

    /// <summary>The player's coins and upgrades there wait for them, also when a win leads to it. Without a known place it may be any.</summary>
    public bool IsOwnLevel(int level) => ownLevel is null || ownLevel == level;
}
