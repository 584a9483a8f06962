/*
 * LobbyDataPacket sends these numbers as Int32, so both sides need equal values.
 */
namespace Ironvale.MasterServer.Modules.Lobbies;

public enum LobbyState
{
    FailedToStart = -1,
    Preparations = 0,
    StartingGameServer = 1,
    GameInProgress = 2,
    GameOver = 3,
}
