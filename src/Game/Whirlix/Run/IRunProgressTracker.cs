namespace Kestrun.Whirlix;

/// <summary>Reports the progress of a run to the quests.</summary>
public interface IRunProgressTracker
{
    void Begin();

    void Tick(WhirlixController whirlix, float deltaTime);

    /// <summary>Reports what has come together since the last report.</summary>
    void Flush();
}
