using Ironvale.Engine.Multiplayer;
using Ironvale.MasterServer.Core;
using Ironvale.MasterServer.Core.Logging;

namespace Ironvale.Online.Rooms;

/// <summary>Ends the process of a game server that isn't needed any more. In other processes it destroys its object.</summary>
public sealed class KvLanvexGameTerminator : Component
{
    // The process ends soon after this many checks in a row without a connected player. There is one check each second.
    private const int k_ChecksWithoutPlayers = 61;

    // For the rarer check whether any player is in the room (TerminateEmptyOnIntervals): the seconds without a player after which
    // the process ends. It is longer than one interval, so that a single check between two players doesn't end the game.
    private const double k_LongestEmptiness = 61;

    private static readonly Logger Logger = Svm.Create.Logger(nameof(KvLanvexGameTerminator), LogLevel.Info);

    private bool _hasFirstPlayerShowedUp;

    public KvLanvexGameRoom? Room { get; set; }

    /// <summary>
    /// The seconds in which the room must be registered with the master server; 0 for no limit. In the next two properties, 0
    /// also switches the check off.
    /// </summary>
    public float RoomRegistrationTimeoutSecs { get; set; } = 15;

    /// <summary>The seconds in which the first player must join.</summary>
    public float FirstPlayerTimeoutSecs { get; set; } = 25;

    /// <summary>The seconds between two checks whether any player is in the room.</summary>
    public float TerminateEmptyOnIntervals { get; set; } = 60;

    public bool TerminateIfNotConnected { get; set; } = true;

    public bool TerminateWhenLastPlayerQuits { get; set; } = true;

    protected override void OnFirstFrame()
    {
        if (!KvSystemInfo.IsGameServer())
        {
            Object.Destroy();
            return;
        }
        if (Room is null)
        {
            Logger.Error("Room is not set");
            return;
        }
        Room.PlayerJoined += OnPlayerJoined;
        if (RoomRegistrationTimeoutSecs > 0)
            StartRoutine(WatchRegistration());
        if (FirstPlayerTimeoutSecs > 0)
            StartRoutine(WatchFirstPlayer());
        if (TerminateEmptyOnIntervals > 0)
            StartRoutine(WatchEmptiness());
        if (TerminateIfNotConnected)
            StartRoutine(WatchMaster());
    }

    private void OnPlayerJoined(LanvexSvmPlayer player)
    {
        if (!_hasFirstPlayerShowedUp && TerminateWhenLastPlayerQuits)
            StartRoutine(WatchConnections());
        _hasFirstPlayerShowedUp = true;
    }

    private IEnumerator<Wait?> WatchRegistration()
    {
        yield return Wait.Seconds(RoomRegistrationTimeoutSecs);
        if (!Room.IsAlive() || !Room.IsRoomRegistered)
            GameLoop.Quit("the master doesn't know this game server's room", 1);
    }

    private IEnumerator<Wait?> WatchFirstPlayer()
    {
        yield return Wait.Seconds(FirstPlayerTimeoutSecs);
        if (!_hasFirstPlayerShowedUp)
            Quit(LogLevel.Error, "Terminated game server because first player didn't show up");
    }

    private IEnumerator<Wait?> WatchEmptiness()
    {
        var pause = Wait.Seconds(TerminateEmptyOnIntervals);
        yield return pause;
        var lastGood = Clock.GameTime;
        while (true)
        {
            if (Room.IsAlive() && Room.GetPlayers().Count > 0)
                lastGood = Clock.GameTime;
            else if (Clock.GameTime - lastGood > k_LongestEmptiness)
                Quit(LogLevel.Info, "Terminating game server because it's empty at the time of an interval check.");
            yield return pause;
        }
    }

    private static IEnumerator<Wait?> WatchMaster()
    {
        var second = Wait.Seconds(1);
        yield return Wait.Seconds(5);
        while (true)
        {
            yield return second;
            if (!Svm.Connection.IsConnected)
                Quit(LogLevel.Error, "Terminating game server, no connection");
        }
    }

    private IEnumerator<Wait?> WatchConnections()
    {
        var second = Wait.Seconds(1);
        var left = k_ChecksWithoutPlayers;
        while (true)
        {
            yield return second;
            if (!Room.IsAlive() || !Room.IsRoomRegistered)
                continue;
            if (!NetServer.IsActive)
                Quit(LogLevel.Info, "Terminating game server");
            else if (NetServer.Connections.Any(static connection => connection.IsConnected))
                left = k_ChecksWithoutPlayers;
            else if (left < 0)
                Quit(LogLevel.Info, "Terminating game server, no playes connection");
            left--;
        }
    }

    private static void Quit(LogLevel level, string reason)
    {
        Logger.Log(level, reason);
        GameLoop.Quit("this game server isn't needed any more");
    }
}
