/*
 * Checks how command line options are turned into settings: the defaults, which value an option
 * takes, and that a wrong number ends the program with exit code 1 and a reason in the log.
 */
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
        // Each option reads the word after it, even if that is an option itself, so
        // "-svmStartMaster" is both the master's address and a switch that is on. Of the two ports
        // the first, 7, wins, and "-svmRegion" at the end has no value.
        var args = new SvmArgs(
        [
            "game", "-svmMasterIp", "-svmStartMaster", "-svmMasterPort", "7", "-svmMasterPort", "8", "-svmRegion",
        ]);
        Assert.Equal(("-svmStartMaster", true, 7, null), (args.MasterIp, args.StartMaster, args.MasterPort, args.Region));
        Assert.False(args.IsProvided("-svmstartmaster"));
    }

    [Theory]
    [InlineData("-svmMaxProcesses twenty")]
    [InlineData("-svmMaxProcesses -1")]
    [InlineData("-svmMaxProcesses")]
    [InlineData("-svmMasterPort 70000")]
    [InlineData("-svmSpawnId -svmSpawnCode")]
    public void A_program_with_a_wrong_number_in_its_options_ends_and_names_the_option(string options)
    {
        string? reason = null;
        // Keeps only the first line, so that the later Quit cannot replace the reason that is
        // checked.
        Log.Written += (text, _, _) => reason ??= text;
        _ = new SvmArgs(["game", .. options.Split(' ')]);
        // Lets Run return even if the options were accepted, so that the test fails instead of
        // running on.
        GameLoop.Quit("the test is over");
        Assert.Equal(1, GameLoop.Run());
        Assert.StartsWith($"Quitting: {options.Split(' ')[0]} needs a whole number", reason);
    }
}
