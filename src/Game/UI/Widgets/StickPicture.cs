using Engine.UI;

namespace Game.UI;

/// <summary>The stick of a game controller, seen from above.</summary>
public static class StickPicture
{
    /// <param name="size">Of the well that it moves in.</param>
    /// <returns>The knob, in the middle of its parent.</returns>
    public static UiRect Add(UiRect parent, float size)
    {
        var well = parent.AddImage("Stick", new BoxSprite(Theme.Ink with { A = 0.3f }, Theme.Ink with { A = 0.5f }, radius: size)).Rect;
        well.Size = new Vector2(size);
        well.AddImage("Edge", new RingSprite(Color.White with { A = 0.8f }, Width: size * 0.03f)).Rect.Fill();
        return AddKnob(well, size * 0.56f);
    }

    public static UiRect AddKnob(UiRect parent, float size)
    {
        var knob = parent.AddImage("Knob", new BoxSprite(Theme.Navy, radius: size, rim: size * 0.045f)).Rect;
        knob.Hang(new Vector2(0.5f), 0, 0, size, size);
        var cap = knob.AddImage("Cap", new BoxSprite(Color.White, Theme.RowPlate, radius: size)).Rect;
        cap.Fill(bottom: size * 0.07f);
        var edge = size * 0.16f;
        cap.AddImage("Hollow", new BoxSprite(Theme.RowPlate, Color.White, radius: size)).Rect.Fill(edge, edge, edge, edge);
        return knob;
    }
}
