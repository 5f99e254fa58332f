namespace Game.Flow;

/// <summary>Puts the world of a game mode together. It stands on the mode's template.</summary>
public interface IGameModeBuilder
{
    /// <summary>What must be there before <see cref="Build"/>.</summary>
    Task PrepareAsync(CancellationToken cancellation);

    /// <summary>Starts the build, which goes on by itself.</summary>
    void Build();

    /// <summary>Undoes the build, finished or not, before the builder is destroyed.</summary>
    Task TearDownAsync(CancellationToken cancellation);
}
