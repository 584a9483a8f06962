namespace Ironvale.MasterServer.Tests.Core;

public class ArgumentTests : World
{
    [Fact]
    public void Without_options_every_value_is_the_default()
    {
        var args = new SvmArgs(["game"]);
        Assert.False(args.StartMaster || args.DestroyUi || args.DontSpawnInBatchmode || args.WebGl);
        Assert.Equal((5000, -1, -1, -1, 0), (args.MasterPort, args.SpawnId, args.AssignedPort, args.LobbyId, args.MaxProcesses));
        Assert.Null(args.MasterIp ?? args.MachineIp ?? args.Region ?? args.SpawnCode ?? args.ExecutablePath ?? args.LoadScene);
    }

    [Fact]
    public void An_option_takes_whatever_follows_its_first_occurrence()
    {
        var args = new SvmArgs(
        [
            "game", "-svmMasterIp", "-svmStartMaster", "-svmMasterPort", "7", "-svmMasterPort", "8", "-svmRegion",
        ]);
        Assert.Equal(("-svmStartMaster", true, 7, null), (args.MasterIp, args.StartMaster, args.MasterPort, args.Region));
        Assert.False(args.IsProvided("-svmstartmaster"));
    }

    [Fact]
    public void An_option_that_is_no_number_is_reported_and_replaced_by_the_default()
    {
        Assert.Equal(5000, new SvmArgs(["game", "-svmMasterPort", "http"]).MasterPort);
        Assert.Contains(Complaints, text => text.Contains("-svmMasterPort") && text.Contains("\"http\""));
    }
}
