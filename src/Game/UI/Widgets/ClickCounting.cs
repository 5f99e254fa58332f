using BrenvicV3;
using QuarletSDK.ParameterSystem;

namespace Game.UI;

public static class ClickCounting
{
    /// <summary>Reports a click, under a name that tells what it was for.</summary>
    /// <param name="buttonType">The game's value "uiButtonType", which travels with the report.</param>
    public static void Count(this GenericParameter<string> buttonType, string name)
    {
        buttonType.Value = name;
        BrenvicAPI.TrackEvent("uiClick");
    }
}
