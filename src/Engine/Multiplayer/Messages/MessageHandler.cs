namespace Ironvale.Engine.Multiplayer;

/// <summary>Handles one kind of message. The reader is valid during the call only.</summary>
public delegate void MessageHandler(NetMessage message);
