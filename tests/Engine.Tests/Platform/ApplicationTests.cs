/*
 * Checks that OpenPage accepts a web address and refuses paths, file and shell addresses and bare
 * names. OpenAddress is a stub that returns true, so a refusal comes from OpenPage itself.
 */
using Engine.Platform;

namespace Engine.Tests.Platform;

public sealed class ApplicationTests
{
    [Theory]
    [InlineData("https://example.org/rate?stars=4", true)]
    [InlineData("/usr/bin/something", false)]
    [InlineData("file:///C:/something.exe", false)]
    [InlineData(@"shell:Downloads\something.exe", false)]
    [InlineData("something.exe", false)]
    public void Only_pages_of_the_web_are_opened(string address, bool isPage)
    {
        var application = new Application { Name = "Test", Version = "1", DataFolder = "", ContentFolder = "", OpenAddress = static _ => true };

        Assert.Equal(isPage, application.OpenPage(address));
    }
}
