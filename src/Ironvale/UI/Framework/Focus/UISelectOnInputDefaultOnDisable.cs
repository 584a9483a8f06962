using Ironvale.Engine.UI;

namespace Ironvale.UI.Framework;

/// <summary>Lets the panel choose another focus immediately when the control on this object is hidden.</summary>
public sealed class UISelectOnInputDefaultOnDisable : Component
{
    protected override void OnDisabled()
    {
        if (Focus.Current == Object && WindowsManager.Instance?.currentPanel?.Object.GetInTree<UISelectOnInput>() is { } keeper)
            keeper.objectSelected = false;
    }
}
