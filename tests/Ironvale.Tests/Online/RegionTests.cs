/*
 * Checks how the lobby manager learns the server regions and picks those near the player. The
 * constructor lets the test master answer requests for spawn details with three regions;
 * startRateRegions makes the game ask, and stepping the game loop delivers the answer. The tests
 * then supply ping times and a continent, and getNearRegion turns them into names joined by
 * semicolons, with "International" at the end.
 */
using Ironvale.Engine.Services;
using Ironvale.MasterServer.Core;
using Ironvale.MasterServer.Core.Messages;
using Ironvale.MasterServer.Tests.Network;
using Ironvale.Net;
using Ironvale.Online;
using Ironvale.Online.Matchmaking;
using Ironvale.Online.Regions;
using Ironvale.Profile;
using Ironvale.Services.Webhold;

namespace Ironvale.Tests.Online;

public sealed class RegionTests : OnlineScreenTest
{
    private readonly List<regionEntry> regions =
    [
        new("127.0.0.1", "europe-west2-a", "EU"),
        new("127.0.0.2", "us-central1-a", "NA"),
        new("127.0.0.3", "southamerica-east1-a", "SA"),
    ];

    private static LobbyManager Lobbies => LobbyManager.Instance!;

    public RegionTests() => Master.SetHandler(CustomOpCodes.GetSpawnDetails, TestTerms.Free, Answer);

    /// <summary>
    /// A time of 150 is still near and 151 is not, and near regions are listed by rising time. A
    /// region on the player's continent that is too far is put in front, as SA at 151; a near one
    /// keeps its place by time, as EU at 150 behind NA at 90. If none is near, the fastest stands
    /// alone, and AS, which has no region here, changes nothing.
    /// </summary>
    [Theory]
    [InlineData(90, 150, 151, "", "europe-west2-a;us-central1-a")]
    [InlineData(150, 90, 151, "EU", "us-central1-a;europe-west2-a")]
    [InlineData(90, 150, 151, "SA", "southamerica-east1-a;europe-west2-a;us-central1-a")]
    [InlineData(151, 200, 300, "", "europe-west2-a")]
    [InlineData(151, 200, 300, "AS", "europe-west2-a")]
    public void The_game_looks_for_matches_in_near_regions_on_the_players_own_continent(
        int toEurope, int toNorthAmerica, int toSouthAmerica, string continent, string wanted)
    {
        Assert.Equal("International", Lobbies.getNearRegion());
        Lobbies.startRateRegions();
        // Stopping before the answer arrives keeps the game from pinging, so the results written
        // below are the ones that count.
        Lobbies.stopRateRegions();
        GameLoop.StepFor(0.2);
        if (continent.Length > 0)
            FindContinent(continent);

        var times = new[] { toEurope, toNorthAmerica, toSouthAmerica };
        for (var i = 0; i < times.Length; i++)
            NetworkUtil.PingTest.s_pingResults[regions[i].Ip] = new NetworkUtil.pingResult(1, regions[i].Ip, times[i]);
        Assert.Equal($"{wanted};International", Lobbies.getNearRegion());
    }

    [Fact]
    public void A_menu_that_was_left_before_the_master_answered_causes_no_pings()
    {
        Lobbies.startRateRegions();
        Lobbies.stopRateRegions();
        GameLoop.StepFor(0.2);
        Assert.False(NetworkUtil.PingTest.IsEchoing);
        // This start is not stopped. It shows that 0.2 seconds are enough for pings to begin, so
        // the silence above came from the stop.
        Lobbies.startRateRegions();
        GameLoop.StepFor(0.2);
        Assert.True(NetworkUtil.PingTest.IsEchoing);
    }

    [Fact]
    public void A_menu_learns_the_regions_from_the_next_master_when_it_loses_the_first_one_before_the_answer()
    {
        Master.SetHandler(CustomOpCodes.GetSpawnDetails, TestTerms.Free, static _ => { });
        Lobbies.startRateRegions();
        GameLoop.Step();
        Svm.Connection.Disconnect();
        Master.SetHandler(CustomOpCodes.GetSpawnDetails, TestTerms.Free, Answer);
        Svm.Connection.Connect("127.0.0.1", Master.Port);
        // Nobody calls startRateRegions again, so the manager has to repeat its question by itself
        // after the new connection.
        GameLoop.StepFor(0.2);
        Lobbies.stopRateRegions();
        Assert.NotEqual("International", Lobbies.getNearRegion());
    }

    private void Answer(IIncommingMessage message) => message.Respond(
        new RegionsServerInfoPacket { entries = regions, version = new Version(0, 1) }, ResponseStatus.Success);

    /// <summary>
    /// Lets the game ask a web service for the player's continent. The service answers the first request with a failure, and the
    /// second one with the continent.
    /// </summary>
    private static void FindContinent(string code)
    {
        var asked = 0;
        using var service = new WebServer { port = 0, logRequests = false };
        service.HandleRequest += (_, response) => response.Write(
            Interlocked.Increment(ref asked) == 1 ? """{"status":"fail"}""" : $$"""{"status":"success","continentCode":"{{code}}"}""");
        service.Start();
        RemoteSettings.Own = new Dictionary<string, string> { ["GAME.GEO_SERVICE"] = $"http://127.0.0.1:{service.port}" };
        KvRemoteSettings.startHandles();
        GeoCountry.Init();
        GeoCountry.Init();
        // The web answer comes in real time and not in game time, hence the limit by the clock.
        for (var limit = DateTime.UtcNow.AddMinutes(2); GeoCountry.geoData is null && DateTime.UtcNow < limit; Thread.Yield())
            GameLoop.Step();
        Assert.Equal(2, asked);
    }
}
