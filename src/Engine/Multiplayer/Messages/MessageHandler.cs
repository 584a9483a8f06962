namespace Ironvale.Engine.Multiplayer;

/// <summary>Handles messages of one kind. The message's reader is valid only during the call.</summary>
public delegate void MessageHandler(NetMessage message);
