namespace Ironvale.Engine.Multiplayer;

/// <summary>Who may send a kind of message to the server of a match. Clients are only sent messages by their server.</summary>
public enum NetSender
{
    /// <summary>Anybody who can connect to the server, also before the game has admitted the client to the match.</summary>
    Anybody,

    /// <summary>A client that takes part in the match.</summary>
    Member,

    /// <summary>The client that owns the object for which the message speaks. See <see cref="NetTerms.OwnedId"/>.</summary>
    Owner,
}
