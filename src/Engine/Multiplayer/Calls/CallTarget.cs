namespace Ironvale.Engine.Multiplayer;

/// <summary>Who runs a remote call.</summary>
internal enum CallTarget
{
    Server,
    AllClients,
    Everyone,
    OneClient,
}
