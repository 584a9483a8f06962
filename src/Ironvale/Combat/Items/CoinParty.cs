using Ironvale.Net;

namespace Ironvale.Combat.Items;

/// <summary>
/// Coins that burst out of something, bounce and lie there until somebody drives over them. They fly alike on every peer;
/// each collector's own device credits him.
/// </summary>
public sealed partial class CoinParty : KvoNetworkBehaviour
{
    /// <summary>Every shower of this process, those in the pool too.</summary>
    public static List<CoinParty> s_List { get; } = [];
}
