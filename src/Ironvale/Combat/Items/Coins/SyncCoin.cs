using Ironvale.Engine.Multiplayer;

namespace Ironvale.Combat.Items;

/// <summary>How one coin of a shower flies, the same on every peer.</summary>
/// <param name="lifetime">Seconds in which it can be taken.</param>
/// <param name="velocity">With which it leaves.</param>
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
