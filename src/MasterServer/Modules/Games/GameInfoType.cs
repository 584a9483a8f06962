/*
 * Tells what a game entry's id refers to; it is sent as its number, so client and master must
 * agree on the values.
 */
namespace Ironvale.MasterServer.Modules.Games;

public enum GameInfoType
{
    Unknown = 0,
    Room = 1,
    Lobby = 2,
}
