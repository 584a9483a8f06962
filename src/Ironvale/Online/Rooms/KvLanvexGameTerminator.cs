using Ironvale.Engine.Multiplayer;
using Ironvale.MasterServer.Core;
using Ironvale.Match;

namespace Ironvale.Online.Rooms;

/// <summary>
/// Ends the process of a game server whose match nobody plays. In other processes it destroys its object. A game server also ends if
/// its master server is lost (<see cref="EndsWithMaster"/>) or refuses it (<see cref="KvLanvexServerStarter"/>), if its map isn't there
/// (<see cref="KvQuickGameServerScene"/>), and with its spawner, which every <see cref="ChildProcess"/> does.
/// </summary>
public sealed class KvLanvexGameTerminator : Component
{
    private double m_start;
    private double m_lastPlayed;
    private bool _hasFirstPlayerShowedUp;

    public KvLanvexGameRoom? Room { get; set; }

    /// <summary>The seconds in which the room must be registered with the master server.</summary>
    public float RoomRegistrationTimeoutSecs { get; set; } = 15;

    /// <summary>The seconds in which the first player must join.</summary>
    public float FirstPlayerTimeoutSecs { get; set; } = 25;

    protected override void OnFirstFrame()
    {
        if (!KvSystemInfo.IsGameServer())
        {
            Object.Destroy();
            return;
        }
        m_start = Clock.GameTime;
        Room!.PlayerJoined += OnPlayerJoined;
        StartRoutine(Watch());
    }

    private void OnPlayerJoined(LanvexSvmPlayer player) => _hasFirstPlayerShowedUp = true;

    private IEnumerator<Wait?> Watch()
    {
        var second = Wait.Seconds(1);
        while (true)
        {
            yield return second;
            if (FindReason() is { } reason)
                GameLoop.Quit(reason, Room.IsAlive() && Room.IsRoomRegistered ? 0 : 1);
        }
    }

    /// <summary>Returns why the process isn't needed any more; null if it is.</summary>
    private string? FindReason()
    {
        var age = Clock.GameTime - m_start;
        if (!Room.IsAlive() || !Room.IsRoomRegistered)
            return age >= RoomRegistrationTimeoutSecs ? "the master doesn't know this game server's room" : null;
        // The match's server stops at the end of the match.
        if (!NetServer.IsActive)
            return "Terminating game server";
        if (!_hasFirstPlayerShowedUp)
            return age >= FirstPlayerTimeoutSecs ? "Terminated game server because first player didn't show up" : null;
        if (Room.GetPlayers().Count > 0 || Room.Object.Get<GameNetworkManager>() is { IsPlayerExpected: true })
        {
            m_lastPlayed = Clock.GameTime;
            return null;
        }
        // Strangers can get tickets again and again, so the process doesn't wait for long.
        var isWaiting = Room.IsSomebodyOnTheWay && Clock.GameTime - m_lastPlayed < GameConsts.k_waintReconnectionTimout;
        return isWaiting ? null : "Terminating game server, no more playes";
    }
}
