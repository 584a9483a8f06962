/*
 * Selects delivery to one user or a channel; any other value is answered "Invalid message".
 */
namespace Ironvale.MasterServer.Modules.Chat;

public enum ChatMessageType : byte
{
    Unknown = 0,
    PrivateMessage = 1,
    ChannelMessage = 2,
}
