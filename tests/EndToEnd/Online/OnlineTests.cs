namespace Ironvale.EndToEnd.Online;

/// <summary>Players who meet in a match and come home again. Every one of them, and every server, is a real process.</summary>
public sealed class OnlineTests : IDisposable
{
    private const string Menu = "PLAYER LobbyScene";

    private readonly OnlineWorld world = new();

    public void Dispose() => world.Dispose();

    [Fact]
    public void Strangers_who_want_a_quick_match_meet_on_a_server_that_ends_with_it()
    {
        world.Servers.StartMaster();
        var spawner = world.StartSpawner();
        var (ann, ben) = (world.StartPlayer("Ann", "quick 2"), world.StartPlayer("Ben", "quick 2"));
        foreach (var player in new[] { ann, ben })
            player.WaitFor("Playing Player,Player*");
        Assert.Single(GameServers(spawner));
        foreach (var player in new[] { ann, ben })
            player.WaitFor(Menu);
        Master.Programs.WaitFor("the game server has gone", () => GameServers(spawner).Length == 0);
    }

    [Fact]
    public void Friends_meet_in_a_lobby_with_a_name_and_one_comes_late()
    {
        world.Servers.StartMaster();
        world.StartSpawner();
        var (ann, ben) = (world.StartPlayer("Ann", "net host Den"), world.StartPlayer("Ben", "net join Den"));
        ann.WaitFor("Playing Player,Player*");
        var cleo = world.StartPlayer("Cleo", "net join Den");
        foreach (var player in new[] { ann, ben, cleo })
            player.WaitFor("Playing Player,Player,Player*");
        // Their lobby is still there.
        foreach (var player in new[] { ann, ben, cleo })
            player.WaitFor(Menu, "members 3");
    }

    [Fact]
    public void Two_in_one_house_play_without_any_server()
    {
        var (ann, ben) = (world.StartPlayer("Ann", "local host Attic"), world.StartPlayer("Ben", "local join Attic"));
        foreach (var player in new[] { ann, ben })
            player.WaitFor("Playing Player,Player*");
        foreach (var player in new[] { ann, ben })
            player.WaitFor(Menu, "members 2");
    }

    private static int[] GameServers(ChildProcess spawner) =>
    [
        .. Directory.GetDirectories("/proc").Select(static folder => Path.GetFileName(folder)).Where(static name => int.TryParse(name, out _))
            .Select(int.Parse).Where(id => ParentOf(id) == spawner.Id),
    ];

    private static int ParentOf(int process)
    {
        try
        {
            // The name before it may hold blanks, but ends with a bracket.
            return int.Parse(File.ReadAllText($"/proc/{process}/stat").Split(')')[^1].Split(' ')[2]);
        }
        catch (IOException)
        {
            return 0;
        }
    }
}
