using Engine.Motion;
using Engine.UI;

namespace Game.UI;

/// <summary>The edge of the window that a piece comes from and leaves to.</summary>
public enum SlideDirection
{
    None = 0,
    FromLeft = 1,
    FromRight = 2,
    FromTop = 3,
    FromBottom = 4,
}

public enum ItemAction
{
    Show = 0,
    Hide = 1,
}

public enum HideBehavior
{
    FadeOnly = 0,

    /// <summary>And fades then.</summary>
    SlideOut = 1,
}

/// <summary>When a piece starts.</summary>
public enum ItemStartMode
{
    /// <summary>Once the piece before it, and those that play with that, have ended.</summary>
    AfterPrevious = 0,
    WithPrevious = 1,

    /// <summary>At a time of its own, counted from the start of the play.</summary>
    AtOffset = 2,
}

public sealed partial class ScreenAnimator
{
    /// <summary>One piece of a screen, and how it comes and goes.</summary>
    public sealed class Item(UiRect target)
    {
        private Vector2? place;

        public UiRect Target { get; } = target;

        public SlideDirection Direction { get; init; }

        /// <summary>Only fades, whatever its direction.</summary>
        public bool DisableMoveForThisItem { get; init; }

        public ItemAction Action { get; init; }

        public HideBehavior HideBehavior { get; init; } = HideBehavior.SlideOut;

        /// <summary>Seconds until the next may follow. Below 0 that starts before this one has ended.</summary>
        public float DelayAfter { get; init; } = 0.05f;

        public ItemStartMode StartMode { get; init; }

        /// <summary>Seconds, for <see cref="ItemStartMode.AtOffset"/>.</summary>
        public float StartOffset { get; init; }

        /// <summary>Called when its step has come to its end.</summary>
        public Action? OnComplete { get; init; }

        internal bool IsMovable => Direction != SlideDirection.None && !DisableMoveForThisItem;

        /// <summary>Where it stands when nothing moves it.</summary>
        internal Vector2 Place => place ??= Target.AnchoredPosition;

        internal bool TakesPointer
        {
            set => Group.BlocksPointer = value;
        }

        private CanvasGroup Group => field ??= Target.Object.GetOrAdd<CanvasGroup>();

        private bool IsHalfWay => Group.Alpha > 0 && (Group.Alpha < 1 || Target.AnchoredPosition != Place);

        internal void CapturePlace()
        {
            if (Target.Exists())
                place = Target.AnchoredPosition;
        }

        internal void Reset(bool isSeen)
        {
            if (!Target.Exists())
                return;

            var tweens = Target.World.Get<Tweens>();
            tweens.Kill(Target);
            tweens.Kill(Group);
            (Target.AnchoredPosition, Group.Alpha) = (Place, isSeen ? 1 : 0);
            Settle();
        }

        /// <summary>Puts it where a step begins, unless an earlier one was stopped half way.</summary>
        internal void Begin(Vector2 position, float alpha)
        {
            if (!Target.Exists())
                return;

            Target.Object.IsActiveSelf = true;
            if (!IsHalfWay)
                (Target.AnchoredPosition, Group.Alpha) = (position, alpha);
        }

        /// <summary>What is seen can be pressed, and nothing else.</summary>
        internal void Settle()
        {
            if (Target.Exists())
                TakesPointer = Group.Alpha > 0;
        }

        internal Tween MoveTo(Vector2 position, float seconds) => Target.AnchoredTo(position, seconds);

        internal Tween FadeTo(float alpha, float seconds) => Group.FadeTo(alpha, seconds);
    }
}
