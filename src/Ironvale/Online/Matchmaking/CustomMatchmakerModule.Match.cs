using Ironvale.MasterServer.Modules.Spawners;

namespace Ironvale.Online.Matchmaking;

public sealed partial class CustomMatchmakerModule
{
    /// <summary>A match that is being started or has begun.</summary>
    private sealed class Match
    {
        public Match(SpawnTask task, List<MatchmakerPlayerExtension> players, StatusMatchemakr status, string key)
        {
            SpawnId = task.SpawnId;
            Players = players;
            Status = status;
            Key = key;
            foreach (var player in players)
                player.spawnId = SpawnId;
        }

        /// <summary>Of the task that starts its game server.</summary>
        public int SpawnId { get; }

        /// <summary>0 until the game server is ready.</summary>
        public int RoomId { get; set; }

        public List<MatchmakerPlayerExtension> Players { get; }

        public StatusMatchemakr Status { get; set; }

        /// <summary>What its players want.</summary>
        public string Key { get; }

        public Guid MatchGuid { get; set; }

        /// <summary>Game time at which its game server was ready.</summary>
        public double timeStartGameInProgress { get; set; }

        public ushort Places => Players.Count == 0 ? (ushort)0 : Players[0].playersPerMatch;

        public bool HasRoom => Players.Count > 0 && Players.Count < Places;
    }
}
