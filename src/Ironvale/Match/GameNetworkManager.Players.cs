using Ironvale.Engine.Multiplayer;

namespace Ironvale.Match;

/// <summary>Tanks from tables of texts, which describe a player and the vehicle that the player has chosen.</summary>
public sealed partial class GameNetworkManager
{
    /// <summary>Describes a tank and its player to whoever makes it anew.</summary>
    public static Dictionary<string, string> getProperts(TankManager tank) => tank.m_PlayerIdentity!.Card.ToTable();

    /// <summary>
    /// Makes the tank that a table describes. One that is incomplete or holds no numbers where it must is refused.
    /// </summary>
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
