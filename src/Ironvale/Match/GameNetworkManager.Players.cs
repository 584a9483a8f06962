using Ironvale.Engine.Multiplayer;
using Ironvale.Profile;
using System.Globalization;

namespace Ironvale.Match;

/// <summary>Tanks from tables of texts, which describe a player and the vehicle that the player has chosen.</summary>
public sealed partial class GameNetworkManager
{
    /// <summary>
    /// Makes the tank that a table describes. One that is incomplete or holds no numbers where it must is refused.
    /// </summary>
    private static void TryCreatePlayer(NetConnection connection, short playerId, Dictionary<string, string> player)
    {
        if (GameManager.Instance is not { } match)
            return;
        string[] needed =
        [
            GameConsts.k_VehicleData_vehicleID,
            GameConsts.k_VehicleData_skin,
            GameConsts.k_VehicleData_decal,
            GameConsts.k_VehicleData_durability,
            GameConsts.k_playerName,
            GameConsts.k_userID,
            GameConsts.k_patent,
            GameConsts.k_playerColor,
        ];
        if (Array.Find(needed, key => !player.ContainsKey(key)) is { } missing)
        {
            Log.Error($"Player {playerId} gets no tank: the player's table lacks \"{missing}\".");
            return;
        }
        if (!float.TryParse(player[GameConsts.k_VehicleData_durability], CultureInfo.InvariantCulture, out var durability)
            || !byte.TryParse(player[GameConsts.k_patent], CultureInfo.InvariantCulture, out var patent))
        {
            Log.Error($"Player {playerId} gets no tank: durability or rank in the player's table is no number.");
            return;
        }
        Color.TryParse(player[GameConsts.k_playerColor], out var color);
        var vehicle = new VehicleData
        {
            vehicleID = player[GameConsts.k_VehicleData_vehicleID],
            decal = player[GameConsts.k_VehicleData_decal],
            skin = player[GameConsts.k_VehicleData_skin],
            durability = durability,
        };
        var isPlaying = match.state == GameState.Playing;
        match.CreatePlayerTank(
            playerId, connection, color, player[GameConsts.k_playerName], player[GameConsts.k_userID], patent, vehicle,
            enableControls: isPlaying, fireTankConnected: isPlaying);
    }
}
