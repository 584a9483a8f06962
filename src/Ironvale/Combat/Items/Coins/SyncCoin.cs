using Ironvale.Engine.Multiplayer;

namespace Ironvale.Combat.Items;

/// <summary>The velocity and lifetime of one coin in a shower, which are the same on the server and all clients.</summary>
/// <param name="lifetime">Seconds for which the coin can be collected.</param>
/// <param name="velocity">The first velocity in metres per second.</param>
public readonly record struct SyncCoin(float lifetime, Vector3 velocity)
{
    internal static readonly WireFormat<SyncCoin> Format = new(
        static (writer, coin) =>
        {
            writer.Write(coin.lifetime);
            writer.Write(coin.velocity);
        },
        static reader => new SyncCoin(reader.ReadFiniteFloat(), reader.ReadVector3()));
}
