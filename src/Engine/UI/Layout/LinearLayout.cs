/*
 * Sets members in a row or a column, one axis at a time. Measure adds up their sizes along Main
 * and takes the largest across it; Place then shares out the rectangle's room, measuring anew
 * along Main. The subclasses only choose Main. Both steps get their sizes from SizeOf, so they
 * agree on which members may change length.
 */
namespace Engine.UI;

/// <summary>Members side by side, from left to right.</summary>
public sealed class HorizontalLayout : LinearLayout
{
    private protected override Axis Main => Axis.Horizontal;
}

/// <summary>Members below each other, from top to bottom.</summary>
public sealed class VerticalLayout : LinearLayout
{
    private protected override Axis Main => Axis.Vertical;
}

/// <summary>What rows and columns share.</summary>
public abstract class LinearLayout : LayoutGroup
{
    public float Spacing { get; set => Change(ref field, value); }

    /// <summary>Gives members the width that they want, and a share of what is left; otherwise they keep their own.</summary>
    public bool FitsWidth { get; set => Change(ref field, value); }

    public bool FitsHeight { get; set => Change(ref field, value); }

    private protected abstract Axis Main { get; }

    public override LayoutSize Measure(Axis axis)
    {
        var total = LayoutSize.None;
        var members = Members;
        foreach (var member in members)
        {
            var size = SizeOf(member, axis);
            total = axis == Main
                ? new LayoutSize(total.Min + size.Min, total.Preferred + size.Preferred, total.Flexible + size.Flexible)
                : LayoutSize.Max(total, size);
        }

        // Spacing stands only between members; the lower bound keeps an empty group from getting a
        // negative length.
        var extra = Padding.Along(axis) + (axis == Main ? Spacing * MathF.Max(0, members.Count - 1) : 0);
        return total with { Min = total.Min + extra, Preferred = total.Preferred + extra };
    }

    internal override void Place(Axis axis)
    {
        var room = Rect.Size[(int)axis] - Padding.Along(axis);
        if (axis == Main)
            PlaceInLine(room);
        else
            PlaceAcross(room, axis);
    }

    private void PlaceAcross(float room, Axis axis)
    {
        foreach (var member in Members)
        {
            var size = SizeOf(member, axis);
            // With room 80, a member of minimum 20 and preferred 50 gets 50, or 80 if it is
            // flexible; with room 10 it gets 20 and sticks out. The inner maximums keep the upper
            // bound from falling below the lower, on which Clamp would throw.
            var length = Fits(axis)
                ? Math.Clamp(room, size.Min, size.Flexible > 0 ? MathF.Max(room, size.Min) : MathF.Max(size.Preferred, size.Min))
                : size.Preferred;
            SetPlace(member, axis, Padding.Before(axis) + ((room - length) * AlignedFromStart(axis)), length);
        }
    }

    private void PlaceInLine(float room)
    {
        var members = Members;
        var total = Measure(Main);
        var content = total.Preferred - Padding.Along(Main);
        var left = room - content;
        // Too little room takes from each the same share of what it has above its minimum.
        var shrink = left < 0 && total.Preferred > total.Min ? Numbers.Clamp01(-left / (total.Preferred - total.Min)) : 0;
        // With 60 left and shares of 1 and 2, members gain 20 and 40.
        var grow = left > 0 && Fits(Main) && total.Flexible > 0 ? left / total.Flexible : 0;
        var at = Padding.Before(Main) + (grow > 0 ? 0 : left * AlignedFromStart(Main));
        // Shrinking has already used up the shortage, so a negative rest must not move the start
        // as well.
        if (shrink > 0 && Fits(Main))
            at = Padding.Before(Main);

        foreach (var member in members)
        {
            var size = SizeOf(member, Main);
            var length = size.Preferred - ((size.Preferred - size.Min) * shrink) + (size.Flexible * grow);
            SetPlace(member, Main, at, length);
            at += length + Spacing;
        }
    }

    /// <summary>
    /// Alignment.Y counts upwards but places count from the top, hence the flip: 1 gives 0.
    /// </summary>
    private float AlignedFromStart(Axis axis) => axis == Axis.Horizontal ? Alignment.X : 1 - Alignment.Y;

    private bool Fits(Axis axis) => axis == Axis.Horizontal ? FitsWidth : FitsHeight;

    private LayoutSize SizeOf(UiRect member, Axis axis)
    {
        if (Fits(axis))
            return LayoutQueue.Measure(member.Object, axis);

        // Equal minimum and preferred size with no flexible share means that the member neither
        // shrinks nor grows.
        var length = member.Size[(int)axis];
        return new LayoutSize(length, length);
    }
}
