using Engine.Motion;
using Engine.UI;
using Game.UI;

namespace Tutorial.UI;

/// <summary>A whirlix that talks. It hovers, and turns once on its tip before it says something new, or when it is touched.</summary>
public sealed class TutorialGuide : UiComponent, IPointerClick
{
    private const float TurnSeconds = 0.5f;

    private Tween? turn;

    public static TutorialGuide Add(UiRect parent)
    {
        var guide = parent.NewChild("Guide");
        // The turn belongs to the object around it.
        var face = guide.AddIcon("guide", shadow: 8);
        face.IsHitTarget = true;
        face.Rect.Fill();
        face.Object.Add<Swaying>();
        return guide.Object.Add<TutorialGuide>();
    }

    public void PointerClick(in PointerEvent pointer) => Turn();

    public void Turn()
    {
        turn?.Kill();
        turn = World.Get<Tweens>().Value(0, MathF.Tau, TurnSeconds, angle => Transform.LocalScale = new Vector3(MathF.Cos(angle), 1, 1))
            .WithEase(Ease.InOutCubic).Unscaled().LinkedTo(Object).OnEnd(() => Transform.LocalScale = Vector3.One);
    }

    protected override void OnDisabled() => turn?.Kill();
}
