using Sdk;

namespace KorvaneSDK;

/// <summary>Lets the maker's server decide how events wait for each other.</summary>
internal sealed class QueueTuning(LocalAnalytics events, MakerServer generalServer, Installation installation)
{
    private const double LimitSeconds = 10;
    private const double PauseSeconds = 60;

    private string? lastAnswer;

    /// <summary>Asks for the rest of the session.</summary>
    public async Task Follow(FrameTasks tasks, CancellationToken end)
    {
        while (generalServer.IsSet)
        {
            await Ask();
            await tasks.Delay(PauseSeconds, ClockKind.Real, end);
        }
    }

    /// <summary>Without an answer, or with the same one again, events go on waiting as they did.</summary>
    public async Task Ask()
    {
        var answer = await generalServer.Get($"general/batchConfig?appId={Uri.EscapeDataString(installation.AppName)}&version=2", LimitSeconds);
        if (!answer.IsSuccess || answer.Body == lastAnswer)
            return;

        lastAnswer = answer.Body;
        if (ServerAnswers.ReadQueueSettings(answer.Body, events.Queue) is { } settings)
            events.Queue = settings;
    }
}
