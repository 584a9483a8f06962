using Ironvale.MasterServer.Core;

namespace Ironvale.UI.Menus;

/// <summary>Lets a button that leads to the new room say where the game is to run.</summary>
public sealed class UIPlayNetworkMsgPlay : Component
{
    /// <param name="pInternet">Otherwise on the local network.</param>
    public void SetGameNetworkType(bool pInternet) => UIPlayNetworkNewRoom.SetGameNetworkType(pInternet);

    /// <summary>On the local network where no master can be reached, so that the game opens at the first try.</summary>
    public void SetReachableNetwork() => SetGameNetworkType(Svm.Connection.IsConnected);
}
