using Engine.Motion;
using Engine.UI;
using Game.UI;

namespace Tutorial.UI;

/// <summary>A whirlix that talks: it hovers, rocks its hand, and turns once on its tip before it says something new.</summary>
public sealed class TutorialGuide : UiComponent
{
    private const float TurnSeconds = 0.5f;

    private UiRect face = null!;
    private Tween? turn;

    public static TutorialGuide Add(UiRect parent)
    {
        var guide = parent.NewChild("Guide");
        // It hovers by itself, so the turn has an object of its own.
        var face = guide.NewChild("Face").Fill();
        face.AddIcon("guide", shadow: 8).Rect.Fill();
        face.Object.Add<Swaying>();
        return guide.Object.Add(new TutorialGuide { face = guide });
    }

    public void Turn()
    {
        turn?.Kill();
        turn = World.Get<Tweens>().Value(0, MathF.Tau, TurnSeconds, angle => face.Transform.LocalScale = new Vector3(MathF.Cos(angle), 1, 1))
            .WithEase(Ease.InOutCubic).Unscaled().LinkedTo(Object).OnEnd(() => face.Transform.LocalScale = Vector3.One);
    }
}
