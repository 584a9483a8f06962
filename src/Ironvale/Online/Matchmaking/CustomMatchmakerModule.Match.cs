using Ironvale.MasterServer.Modules.Spawners;

namespace Ironvale.Online.Matchmaking;

public sealed partial class CustomMatchmakerModule
{
    /// <summary>A match that is being started or is running.</summary>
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

        /// <summary>The id of the task that starts the game server.</summary>
        public int SpawnId => m_task.SpawnId;

        /// <summary>
        /// The id of the room; <see cref="MatchmakerPlayerExtension.None"/> until the game server is ready.
        /// </summary>
        public int RoomId { get; set; } = MatchmakerPlayerExtension.None;

        public List<MatchmakerPlayerExtension> Players { get; }

        public StatusMatchemakr Status { get; set; }

        /// <summary>
        /// What the first players wanted, as one text: the number of places, the region and all other properties of the match.
        /// </summary>
        public string Key { get; }

        /// <summary>Like <see cref="Key"/>, but without the region.</summary>
        public string Wish { get; }

        /// <summary>The region of the game server; empty while a machine is being rented.</summary>
        public string Region => m_task.Spawner.SpawnerId < 0 ? "" : m_task.Spawner.Options.Region;

        public Guid MatchGuid { get; set; }

        /// <summary>The game time at which the game server was ready.</summary>
        public double timeStartGameInProgress { get; set; }

        public ushort Places => Players.Count == 0 ? (ushort)0 : Players[0].playersPerMatch;

        public bool HasRoom => Players.Count > 0 && Players.Count < Places;
    }
}
