using Engine.Platform;

namespace Game.UI;

/// <summary>
/// Reaches animators by name, for those who don't hold them. A name that nobody carries does nothing.
/// So far only the page PIECES of the gallery does so.
/// </summary>
public sealed partial class ScreenAnimator
{
    /// <summary>In the order in which they were switched on.</summary>
    private static readonly List<ScreenAnimator> Running = [];

    static ScreenAnimator() => StaticState.OnReset(Running.Clear);

    /// <summary>Of several with the same id, the one that was switched on last is meant.</summary>
    public string AnimatorId { get; init; } = "";

    public string Group { get; init; } = "";

    public static bool TryGet(string id, [NotNullWhen(true)] out ScreenAnimator? animator) => (animator = Find(id)) is not null;

    public static List<ScreenAnimator> EnumerateGroup(string group) =>
        group.Length > 0 ? Running.FindAll(running => running.Group == group) : [];

    public static Task PlayByIdAsync(string id, PlayMode mode, CancellationToken cancellation = default) =>
        Find(id)?.PlayAsync(mode, cancellation) ?? Task.CompletedTask;

    public static Task ShowByIdAsync(string id, CancellationToken cancellation = default) =>
        Find(id)?.ShowAsync(cancellation) ?? Task.CompletedTask;

    public static Task HideByIdAsync(string id, CancellationToken cancellation = default) =>
        Find(id)?.HideAsync(cancellation) ?? Task.CompletedTask;

    /// <summary>One animator after the other.</summary>
    public static Task PlayGroupAsync(string group, PlayMode mode, CancellationToken cancellation = default) =>
        ForGroupAsync(group, animator => animator.PlayAsync(mode, cancellation));

    /// <inheritdoc cref="PlayGroupAsync"/>
    public static Task ShowGroupAsync(string group, CancellationToken cancellation = default) =>
        ForGroupAsync(group, animator => animator.ShowAsync(cancellation));

    /// <inheritdoc cref="PlayGroupAsync"/>
    public static Task HideGroupAsync(string group, CancellationToken cancellation = default) =>
        ForGroupAsync(group, animator => animator.HideAsync(cancellation));

    public static void PauseById(string id) => Find(id)?.Pause();

    public static void ResumeById(string id) => Find(id)?.Resume();

    public static void PauseGroup(string group) => EnumerateGroup(group).ForEach(static animator => animator.Pause());

    public static void ResumeGroup(string group) => EnumerateGroup(group).ForEach(static animator => animator.Resume());

    private static ScreenAnimator? Find(string id) => id.Length > 0 ? Running.FindLast(running => running.AnimatorId == id) : null;

    private static async Task ForGroupAsync(string group, Func<ScreenAnimator, Task> play)
    {
        foreach (var animator in EnumerateGroup(group))
        {
            // One before it may have taken it along when it left.
            if (animator.IsRunning)
                await play(animator);
        }
    }
}
