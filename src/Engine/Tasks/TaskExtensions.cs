namespace Engine;

public static class TaskExtensions
{
    /// <summary>
    /// Starts work that nobody awaits. A failure is logged with the name of the work; cancellation and the loss of the
    /// object that it worked for are normal ends.
    /// </summary>
    public static async void Forget(this Task task, string work)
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
        }
    }
}
