namespace Engine;

public static class TaskExtensions
{
    /// <summary>
    /// Starts work that nobody awaits. A failure is logged with the name of the work; cancellation and the loss of the
    /// object that it worked for are normal ends.
    /// </summary>
    /// <param name="onFailed">Gets the failure too, when it is more than a line in the log.</param>
    public static async void Forget(this Task task, string work, Action<Exception>? onFailed = null)
    {
        try
        {
            await task;
        }
        catch (Exception exception) when (exception is OperationCanceledException or MissingObjectException)
        {
        }
        catch (Exception exception)
        {
            Log.Error($"{work} failed.", exception);
            onFailed?.Invoke(exception);
        }
    }
}
