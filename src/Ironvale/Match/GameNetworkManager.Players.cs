using Ironvale.Engine.Multiplayer;

namespace Ironvale.Match;

/// <summary>Converts players and their vehicles to tables of texts and back into tanks.</summary>
public sealed partial class GameNetworkManager
{
    /// <summary>Returns a table that describes a tank and its player, so that a server can create the tank again.</summary>
    public static Dictionary<string, string> getProperts(TankManager tank) => tank.m_PlayerIdentity!.Card.ToTable();

    /// <summary>Creates the tank that a table describes. An incomplete or invalid table is logged and ignored.</summary>
    private static void TryCreatePlayer(NetConnection connection, short playerId, Dictionary<string, string> player)
    {
        if (GameManager.Instance is not { } match)
            return;
        if (PlayerCard.Read(player, out var fault) is not { } card)
        {
            Log.Error($"Player {playerId} gets no tank: {fault}");
            return;
        }
        match.CreatePlayerTank(playerId, connection, card, takesPart: match.state == GameState.Playing);
    }
}
