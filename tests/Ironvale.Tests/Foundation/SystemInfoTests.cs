/*
 * Checks what KvSystemInfo tells about the version, the store, the device and the role of the
 * process. Touch and television come from StartOptions, while the role comes from Svm.Args, so
 * each test sets the source that its answer depends on.
 */
using Ironvale.MasterServer.Core;

namespace Ironvale.Tests.Foundation;

public class SystemInfoTests : GameTest
{
    public override void Dispose()
    {
        // Svm.Args is static and would carry a server's role into later tests.
        Svm.Args = new SvmArgs();
        base.Dispose();
    }

    /// <summary>
    /// Letters are dropped within each part, so "2b.0" becomes 2.0, and text without a number
    /// counts as 0.0.
    /// </summary>
    [Theory]
    [InlineData("1.4.17", "1.4.17")]
    [InlineData("1.4.17b", "1.4.17")]
    [InlineData("2b.0", "2.0")]
    [InlineData("beta", "0.0")]
    public void A_beta_counts_as_its_version(string text, string version) =>
        Assert.Equal(Version.Parse(version), KvSystemInfo.ParseVersion(text));

    /// <summary>
    /// The installer's name is recognised in any mixture of cases, and an empty name gets the
    /// market link.
    /// </summary>
    [Theory]
    [InlineData("COM.Amazon.Venezia", "amzn://apps/android?p=com.kvo.ironvale")]
    [InlineData("com.android.vending", "market://details?id=com.kvo.ironvale")]
    [InlineData("", "market://details?id=com.kvo.ironvale")]
    public void Each_store_has_its_own_page(string installer, string link) =>
        Assert.Equal(link, KvSystemInfo.StoreLink(installer));

    [Fact]
    public void A_television_has_no_touch_whatever_it_reports()
    {
        StartOptions.Read(["-touch"]);
        Assert.True(KvSystemInfo.IsTouchSuported());
        StartOptions.Read(["-touch", "-tv"]);
        Assert.True(KvSystemInfo.IsTv());
        Assert.False(KvSystemInfo.IsTouchSuported());
    }

    [Fact]
    public void The_start_options_tell_the_role_of_the_process()
    {
        Assert.False(KvSystemInfo.IsMaster() || KvSystemInfo.IsGameServer());
        Svm.Args = new SvmArgs(["ironvale", "-svmSpawnCode", "k7"]);
        Assert.True(KvSystemInfo.IsGameServer());
        Svm.Args = new SvmArgs(["ironvale", "-svmStartMaster"]);
        Assert.True(KvSystemInfo.IsMaster());
    }

    [Fact]
    public void The_devices_tick_goes_on_while_the_game_is_paused()
    {
        Clock.TimeScale = 0;
        var before = KvSystemInfo.TickCount();
        // With a time scale of 0, game time stands still, yet the 1.5 seconds must appear as 1500
        // milliseconds.
        GameLoop.Step(1.5);
        Assert.Equal(1500, KvSystemInfo.TickCount() - before);
    }
}
