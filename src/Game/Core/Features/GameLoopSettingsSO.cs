namespace Scriptables;

/// <summary>Remembers what the player has done before. Each answer is saved by itself, in a record whose only field is called like its key.</summary>
public sealed class GameLoopSettingsSO(GameSetttingsSO settings)
{
    /// <summary>Always for whoever plays without tutorials.</summary>
    public bool IsFirstLaunch() => settings.ShouldSkipTutorials || Load("FirstLaunch");

    public void SetFirstLaunch(bool isFirst) => Save("FirstLaunch", isFirst);

    public bool IsGarageOpenedBefore() => Load("GarageOpenedBefore");

    public void SetGarageOpenedBefore(bool isOpened) => Save("GarageOpenedBefore", isOpened);

    public bool IsArcadeGarageOpenedBefore() => Load("ArcadeGarageOpenedBefore");

    public void SetArcadeGarageOpenedBefore(bool isOpened) => Save("ArcadeGarageOpenedBefore", isOpened);

    private static bool Load(string name) => SaveStore.LoadOrNew<Dictionary<string, bool>>(name).GetValueOrDefault(name);

    private static void Save(string name, bool value) => SaveStore.Save(name, new Dictionary<string, bool> { [name] = value });
}
