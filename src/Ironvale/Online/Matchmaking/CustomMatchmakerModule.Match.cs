using Ironvale.MasterServer.Modules.Spawners;
using Ironvale.Online.Spawning;

namespace Ironvale.Online.Matchmaking;

public sealed partial class CustomMatchmakerModule
{
    /// <summary>A match that is being started or is running.</summary>
    private sealed class Match
    {
        public Match(SpawnTask game, List<MatchmakerPlayerExtension> players, string key)
        {
            Game = game;
            Players = players;
            Key = key;
            Wish = players[0].Wish;
            foreach (var player in players)
                player.spawnId = game.SpawnId;
        }

        /// <summary>The match's game server.</summary>
        public SpawnTask Game { get; }

        /// <summary>
        /// The id of the room; <see cref="MatchmakerPlayerExtension.None"/> until the game server is ready.
        /// </summary>
        public int RoomId => Game.Room?.RoomId ?? MatchmakerPlayerExtension.None;

        public List<MatchmakerPlayerExtension> Players { get; }

        /// <summary>The state of the game server, as players are told of it.</summary>
        public StatusMatchemakr Status => Game switch
        {
            { FinalizationPacket: not null } => StatusMatchemakr.GameInProgress,
            { IsOver: true } => StatusMatchemakr.FailedToStart,
            _ => IsRenting ? StatusMatchemakr.AllocResources : StatusMatchemakr.StartingGameServer,
        };

        /// <summary>
        /// What the first players wanted, as one text: the number of places, the region and all other properties of the match.
        /// </summary>
        public string Key { get; }

        /// <summary>Like <see cref="Key"/>, but without the region.</summary>
        public string Wish { get; }

        /// <summary>The region of the game server; empty while a machine is being rented.</summary>
        public string Region => IsRenting ? "" : Game.Spawner.Options.Region;

        public Guid MatchGuid { get; set; }

        /// <summary>The game time at which the game server was ready.</summary>
        public double timeStartGameInProgress { get; set; }

        public ushort Places => Players.Count == 0 ? (ushort)0 : Players[0].playersPerMatch;

        /// <summary>
        /// Whether another player can join. Some who have left the match may still be in the room, and others may have come there from
        /// the list of games.
        /// </summary>
        public bool HasRoom => Players.Count > 0
            && Players.Select(static player => player.peer.Id).Union(Game.Room?.Occupants ?? []).Count() < Places;

        private bool IsRenting => CustomSpawnersModule.IsRenting(Game);
    }
}
