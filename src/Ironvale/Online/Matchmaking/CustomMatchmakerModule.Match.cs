using Ironvale.MasterServer.Modules.Spawners;

namespace Ironvale.Online.Matchmaking;

public sealed partial class CustomMatchmakerModule
{
    /// <summary>A match that is being started or has begun.</summary>
    private sealed class Match
    {
        private readonly SpawnTask m_task;

        public Match(SpawnTask task, List<MatchmakerPlayerExtension> players, StatusMatchemakr status, string key)
        {
            m_task = task;
            Players = players;
            Status = status;
            Key = key;
            Wish = players[0].Wish;
            foreach (var player in players)
                player.spawnId = SpawnId;
        }

        /// <summary>Of the task that starts its game server.</summary>
        public int SpawnId => m_task.SpawnId;

        /// <summary>0 until the game server is ready.</summary>
        public int RoomId { get; set; }

        public List<MatchmakerPlayerExtension> Players { get; }

        public StatusMatchemakr Status { get; set; }

        /// <summary>The group that it was made for.</summary>
        public string Key { get; }

        /// <inheritdoc cref="MatchmakerPlayerExtension.Wish"/>
        public string Wish { get; }

        /// <summary>Where its game server is; empty as long as a machine is being rented.</summary>
        public string Region => m_task.Spawner.SpawnerId < 0 ? "" : m_task.Spawner.Options.Region;

        public Guid MatchGuid { get; set; }

        /// <summary>Game time at which its game server was ready.</summary>
        public double timeStartGameInProgress { get; set; }

        public ushort Places => Players.Count == 0 ? (ushort)0 : Players[0].playersPerMatch;

        public bool HasRoom => Players.Count > 0 && Players.Count < Places;
    }
}
