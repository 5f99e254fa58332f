using Engine.UI;
using TheOrvanel;

namespace Game.Debug.Walk;

/// <summary>Shows how much of the first meadow still stands.</summary>
public sealed class GrassCutPercentageUI(Label percentageText) : Component
{
    private GrassSystem? grassSystem;

    protected override void OnStarted() => Follow().Forget("The figure of the grass");

    protected override void OnDestroyed() => grassSystem?.CutGrassPercentageChanged -= Show;

    /// <summary>The land comes a little later than the interface.</summary>
    private async Task Follow()
    {
        while ((grassSystem = World.FindFirst<GrassSystem>()) is null)
            await World.Tasks.NextFrame(DestroyToken);

        grassSystem.CutGrassPercentageChanged += Show;
        Show(grassSystem.CutGrassPercentage);
    }

    private void Show(float cut) => percentageText.Text = string.Create(CultureInfo.InvariantCulture, $"{100 - cut:0.0}%");
}
