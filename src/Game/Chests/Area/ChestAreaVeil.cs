using Engine.Motion;
using Engine.UI;
using Game.UI;

namespace SpinnerChest.Idle;

/// <summary>Softens the jump of the view to a chest and back: the new picture comes out of the dusk. It lies behind all screens.</summary>
internal sealed class ChestAreaVeil : Component
{
    private const float FadeSeconds = 0.3f;

    private Image dusk = null!;

    public static void Add(Transform parent)
    {
        var canvas = new SceneObject("ChestAreaVeil", parent).Add(new Canvas { SortingOrder = -1 });
        var dusk = canvas.Rect.Fill().AddImage("Dusk", new BoxSprite(Color.White, radius: 0));
        dusk.Object.Add<WindowCover>();
        dusk.Object.IsActiveSelf = false;
        canvas.Object.Add(new ChestAreaVeil { dusk = dusk });
    }

    protected override void OnEnabled()
    {
        GameEvents.ChestAreaEntered += Lift;
        GameEvents.ChestAreaLeft += Lift;
    }

    protected override void OnDisabled()
    {
        GameEvents.ChestAreaEntered -= Lift;
        GameEvents.ChestAreaLeft -= Lift;
    }

    private void Lift()
    {
        World.Get<Tweens>().Kill(dusk);
        dusk.Color = ChestBackdrop.Middle;
        dusk.Object.IsActiveSelf = true;
        dusk.FadeTo(0, FadeSeconds).WithEase(Ease.OutQuad).Unscaled().OnComplete(() => dusk.Object.IsActiveSelf = false);
    }
}
