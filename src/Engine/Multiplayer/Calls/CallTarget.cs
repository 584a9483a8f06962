namespace Ironvale.Engine.Multiplayer;

/// <summary>Where a remote call runs.</summary>
internal enum CallTarget
{
    Server,
    AllClients,
    Everyone,
    OneClient,
}
