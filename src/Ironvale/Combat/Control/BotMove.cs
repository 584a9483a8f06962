using Ironvale.Net;

namespace Ironvale.Combat.Control;

/// <summary>
/// Drives a vehicle where its navigation agent wants to go, with the same inputs as a player's. It also decides whether others
/// see the vehicle as an agent, as bots are, or as an obstacle.
/// </summary>
public sealed partial class BotMove : KvoNetworkBehaviour
{
    public void configBotOrPlayer(bool pBot) => throw new NotImplementedException();

    public void Enable() => throw new NotImplementedException();

    public void Disable() => throw new NotImplementedException();
}
