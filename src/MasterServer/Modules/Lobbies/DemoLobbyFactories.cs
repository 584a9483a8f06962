namespace Ironvale.MasterServer.Modules.Lobbies;

/// <summary>Creates the types of lobbies that every master server offers.</summary>
public static class DemoLobbyFactories
{
    public const string DefaultName = "Untitled Lobby";

    private const string Blue = "0000FF";
    private const string Red = "FF0000";
    private const string Green = "00FF00";

    public static ILobby OneVsOne(LobbiesModule module, Dictionary<string, string> properties, IPeer creator) =>
        Prepare(
            new BaseLobby(
                module.GenerateLobbyId(),
                [Team("Team Blue", 1, 1, Blue), Team("Team Red", 1, 1, Red)],
                module,
                new LobbyConfig()),
            properties,
            hasGravity: true);

    /// <summary>
    /// The lobby of games that players open themselves. No member leads it, and the game starts when all members are ready.
    /// </summary>
    public static ILobby Deathmatch(LobbiesModule module, Dictionary<string, string> properties, IPeer creator)
    {
        var config = new LobbyConfig
        {
            EnableGameMasters = false,
            StartGameWhenAllReady = true,
            DelayDestroyWithZeroPlayers = 20,
        };
        var everybody = new LobbyTeam("") { MinPlayers = 1, MaxPlayers = 12 };
        return Prepare(new BaseLobby(module.GenerateLobbyId(), [everybody], module, config), properties, hasGravity: false);
    }

    public static ILobby TwoVsTwoVsFour(LobbiesModule module, Dictionary<string, string> properties, IPeer creator)
    {
        LobbyTeam[] teams = [Team("Team Blue", 1, 2, Blue), Team("Team Red", 1, 2, Red), Team("N00bs", 0, 4, Green)];
        return Prepare(new BaseLobby(module.GenerateLobbyId(), teams, module, new LobbyConfig()), properties, hasGravity: true);
    }

    public static ILobby ThreeVsThreeQueue(LobbiesModule module, Dictionary<string, string> properties, IPeer creator)
    {
        LobbyTeam[] teams = [Team("Team Blue", 1, 3, Blue), Team("Team Red", 1, 3, Red)];
        var config = new LobbyConfig { EnableReadySystem = false, EnableManualStart = false };
        var lobby = new BaseLobbyAuto(module.GenerateLobbyId(), teams, module, config);
        Prepare(lobby, properties, hasGravity: true);
        lobby.StartAutomation();
        return lobby;
    }

    public static string ExtractLobbyName(Dictionary<string, string> properties) =>
        properties.GetValueOrDefault(SvmDictKeys.LobbyName, DefaultName);

    private static LobbyTeam Team(string name, int minPlayers, int maxPlayers, string color)
    {
        var team = new LobbyTeam(name) { MinPlayers = minPlayers, MaxPlayers = maxPlayers };
        team.SetProperty("color", color);
        return team;
    }

    /// <summary>
    /// Sets the lobby's properties and then adds the controls for settings such as the game speed. Their defaults replace values
    /// that the creator has set for the same keys.
    /// </summary>
    private static BaseLobby Prepare(BaseLobby lobby, Dictionary<string, string> properties, bool hasGravity)
    {
        lobby.Name = ExtractLobbyName(properties);
        lobby.SetLobbyProperties(properties);
        lobby.AddControl(
            new LobbyPropertyData { Label = "Game Speed", PropertyKey = "speed", Options = ["1x", "2x", "3x"] }, "2x");
        if (hasGravity)
            lobby.AddControl(new LobbyPropertyData { Label = "Gravity", PropertyKey = "gravity", Options = ["On", "Off"] });
        return lobby;
    }
}
