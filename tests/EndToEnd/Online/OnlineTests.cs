/*
 * Strangers and friends meet in matches here, lose connections or servers, and return to the menu.
 * Each test starts the servers it needs and its players from an OnlineWorld, and then reads their
 * logs through witnesses. Every wait continues after the line that the same witness found last, so
 * a wait for the menu that follows one for a match doesn't find the lobby from before it.
 */
namespace Ironvale.EndToEnd.Online;

/// <summary>Players who meet in a match and come home again. Every one of them, and every server, is a real process.</summary>
public sealed class OnlineTests : IDisposable
{
    private const string Menu = "PLAYER LobbyScene";
    /// <summary>
    /// This must stay a part of the message that OnlinePlayer writes to the log while the toast
    /// about the lost server is shown.
    /// </summary>
    private const string Told = "reads that the server is gone";

    private readonly OnlineWorld world = new();

    public void Dispose() => world.Dispose();

    [Fact]
    public void Strangers_who_want_a_quick_match_meet_on_a_server_that_ends_with_it()
    {
        world.Servers.StartMaster();
        var spawner = world.StartSpawner();
        var ann = world.StartPlayer("Ann", "quick 2");
        var ben = world.StartPlayer("Ben", "quick 2");
        // The own tank's star sorts last, so the same text fits both players. The logs keep their
        // lines, so they can be read one after the other.
        foreach (var player in new[] { ann, ben })
            player.WaitFor("Playing Player,Player*");
        // One child of the spawner means that both players are on the same server. This is checked
        // while they play, since the server is expected to go after the match.
        Assert.Single(GameServers(spawner));
        foreach (var player in new[] { ann, ben })
            player.WaitFor(Menu);
        Master.Programs.WaitFor("the game server has gone", () => GameServers(spawner).Length == 0);
    }

    [Fact]
    public void Friends_meet_in_a_lobby_with_a_name_and_one_comes_late()
    {
        using var three = new OnlineWorld(expected: 3);
        three.Servers.StartMaster();
        three.StartSpawner();
        var ann = three.StartPlayer("Ann", "net host Den");
        var ben = three.StartPlayer("Ben", "net join Den");
        ann.WaitFor("Playing Player,Player*");
        var cleo = three.StartPlayer("Cleo", "net join Den");
        foreach (var player in new[] { ann, ben, cleo })
            player.WaitFor("Playing Player,Player,Player*");
        // Their lobby is still there.
        foreach (var player in new[] { ann, ben, cleo })
            player.WaitFor(Menu, "members 3");
    }

    [Fact]
    public void Two_in_one_house_play_without_any_server()
    {
        var ann = world.StartPlayer("Ann", "local host Attic");
        var ben = world.StartPlayer("Ben", "local join Attic");
        foreach (var player in new[] { ann, ben })
            player.WaitFor("Playing Player,Player*");
        foreach (var player in new[] { ann, ben })
            player.WaitFor(Menu, "members 2");
    }

    [Fact]
    public void Strangers_who_press_play_in_the_menu_meet_too()
    {
        world.Servers.StartMaster();
        world.StartSpawner();
        var ann = world.StartPlayer("Ann", "online");
        var ben = world.StartPlayer("Ben", "online");
        foreach (var player in new[] { ann, ben })
            player.WaitFor("Playing Player,Player*");
    }

    [Fact]
    public void Friends_who_all_press_the_same_at_once_play_together()
    {
        var ann = world.StartPlayer("Ann", "friends");
        var ben = world.StartPlayer("Ben", "friends");
        foreach (var player in new[] { ann, ben })
            player.WaitFor("Playing Player,Player*");
        foreach (var player in new[] { ann, ben })
            player.WaitFor(Menu, "members 2");
    }

    [Fact]
    public void Whoever_is_cut_off_for_a_while_gets_his_tank_back_and_after_a_minute_he_is_told()
    {
        // The number after "cut" is how many seconds the line stays dead once the player has lost
        // the tank: 12 for Ben, 80 for Cleo. The match needs 200 seconds to outlast both.
        using var longer = new OnlineWorld(matchSeconds: 200);
        longer.Servers.StartMaster();
        longer.StartSpawner();
        var ann = longer.StartPlayer("Ann", "quick 3");
        var ben = longer.StartPlayer("Ben", "quick 3 cut 12");
        var cleo = longer.StartPlayer("Cleo", "quick 3 cut 80");
        foreach (var player in new[] { ben, cleo })
        {
            player.WaitFor("is cut off");
            // The blank at the end rules out a star: all three tanks are there, but none is the
            // reader's own.
            player.WaitFor("Playing Player,Player,Player ");
        }
        ben.WaitFor("Playing Player,Player,Player*");
        cleo.WaitFor(Menu, Told);
        // Her tank goes too.
        ann.WaitFor("Playing Player,Player*");
    }

    [Theory]
    [InlineData("spawner")]
    [InlineData("master")]
    public void When_a_server_dies_players_are_told_and_can_go_on(string victim)
    {
        var master = world.Servers.StartMaster();
        var spawner = world.StartSpawner();
        var ann = world.StartPlayer("Ann", "quick 1");
        // The server is killed only after the match has begun, as the plan for a quick match keeps
        // trying until it plays.
        ann.WaitFor("Playing Player*");
        var process = victim == "master" ? master.Id : spawner.Id;
        System.Diagnostics.Process.GetProcessById(process).Kill();
        ann.WaitFor(Menu, Told);
    }

    /// <summary>
    /// Goes through the numeric folders of /proc, which are the running processes on Linux, and
    /// keeps the direct children of the spawner. Processes that a child starts itself are not
    /// counted.
    /// </summary>
    private static int[] GameServers(ChildProcess spawner) =>
    [
        .. Directory.GetDirectories("/proc")
            .Select(static folder => Path.GetFileName(folder))
            .Where(static name => int.TryParse(name, out _))
            .Select(int.Parse).Where(id => ParentOf(id) == spawner.Id),
    ];

    /// <summary>
    /// The text after the last bracket begins with a blank, so the split gives an empty part, the
    /// state and then the parent's id. For example, "812 (my game) S 640 1" leaves " S 640 1", and
    /// part 2 is 640.
    /// </summary>
    private static int ParentOf(int process)
    {
        try
        {
            // The name before it may hold blanks, but ends with a bracket.
            return int.Parse(File.ReadAllText($"/proc/{process}/stat").Split(')')[^1].Split(' ')[2]);
        }
        catch (IOException)
        {
            // A process can end between the listing of the folders and this read. 0 is not the id
            // of a spawner, so such a process is left out.
            return 0;
        }
    }
}
