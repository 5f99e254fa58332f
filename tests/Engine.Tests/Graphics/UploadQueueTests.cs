/*
 * Checks that UploadQueue limits the work of one frame but still gets through all of it.
 */
using Engine.Graphics;

namespace Engine.Tests.Graphics;

public sealed class UploadQueueTests
{
    [Fact]
    public void Many_uploads_spread_over_several_frames()
    {
        var queue = new UploadQueue { IsServed = true };
        var uploaded = 0;
        for (var i = 0; i < 10; i++)
        {
            queue.Add(_ =>
            {
                Thread.Sleep(1);
                uploaded++;
            });
        }

        // Ten uploads take at least 10 ms, so a run has to stop early. The uploads ignore their
        // argument, so null will do.
        queue.Run(null!);
        Assert.InRange(uploaded, 1, 3);

        for (var frame = 0; frame < 10; frame++)
            queue.Run(null!);

        Assert.Equal(10, uploaded);
    }
}
