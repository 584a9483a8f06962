namespace Ironvale.Players;

/// <summary>The codes of the messages between players' devices and the players' service on the master server.</summary>
public static class PlayersOpCodes
{
    /// <summary>To the master server: the device's public key. The answer is the master server's.</summary>
    public const short Hello = 100;

    /// <summary>To the master server: a part of an encrypted request. The answer to the last part is encrypted too.</summary>
    public const short Request = 101;

    /// <summary>From the master server: another device has changed the player's data.</summary>
    public const short Changed = 102;
}
