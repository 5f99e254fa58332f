namespace Game.Flow;

public static class SceneUtility
{
    public const string PreInitSceneName = "Pre-Init";
    public const string InitSceneName = "Init";
    public const string MainSceneName = "Main";
}
