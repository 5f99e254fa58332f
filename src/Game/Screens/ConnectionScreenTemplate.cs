using Engine.UI;
using Game.AssetLoading;
using Game.UI;

namespace UI.Screens;

/// <summary>Covers everything until there is a connection. It needs no services, so that it can also stand before there are any.</summary>
[UIAsset("UIAssets-UI-Assets", "ConnectionScreen")]
public sealed class ConnectionScreenTemplate : Template
{
    public override void Build(SceneObject root)
    {
        var screen = root.Add(new Canvas { SortingOrder = 200 }).Rect.Fill();
        root.Add<CanvasGroup>();
        var panel = PopupFrame.Add(screen, "Connection/Title", height: 860, canClose: false).Panel;
        var icon = panel.AddIcon("no-signal", shadow: 0);
        icon.Rect.Around(450, 300, 260, 260);
        var hint = panel.AddText("Hint", "", Theme.Row(50));
        hint.Wraps = true;
        hint.Rect.Around(450, 540, 760, 190);
        hint.Says("Connection/Hint");
        var retry = Block.Add(panel, "Retry", Tone.Green);
        retry.Rect.Around(450, 730, 520, 130);
        retry.AddWord("Connection/Retry", size: 68, smallestSize: 36);
        root.Add(new ConnectionScreen { Icon = icon, Retry = retry.AddControl<QLButton>() });
    }
}
