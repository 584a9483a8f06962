using Ironvale.MasterServer.Core;

namespace Ironvale.UI.Menus;

/// <summary>Lets buttons choose the network of a new game before they open its panel.</summary>
public sealed class UIPlayNetworkMsgPlay : Component
{
    /// <param name="pInternet">Whether the game runs over the internet; otherwise on the local network.</param>
    public void SetGameNetworkType(bool pInternet) => UIPlayNetworkNewRoom.SetGameNetworkType(pInternet);

    /// <summary>
    /// Chooses the internet if a master server is connected, otherwise the local network, so that the game can be opened
    /// immediately.
    /// </summary>
    public void SetReachableNetwork() => SetGameNetworkType(Svm.Connection.IsConnected);
}
