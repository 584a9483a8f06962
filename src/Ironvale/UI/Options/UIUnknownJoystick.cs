using Ironvale.Combat.Control;
using Ironvale.Engine.Input;
using Ironvale.Engine.UI;
using Ironvale.Profile;
using Ironvale.UI.Framework;

namespace Ironvale.UI.Options;

/// <summary>
/// Offers to set up a gamepad with an unknown layout when it is connected outside a battle, unless the player has already chosen
/// controls for it.
/// </summary>
public sealed class UIUnknownJoystick : Component
{
    public UiRect m_Notice { get; set; } = null!;

    private static WindowsManager Windows => WindowsManager.Instance!;

    /// <summary>Opens the gamepad's options. Going back leads to the panel where the player was.</summary>
    public void SetUp()
    {
        Windows.GoBackWindow();
        Windows.ChangeTo(Windows.m_ConfigJoytickPanel, saveHistory: true);
    }

    protected override void OnEnabled() => MyInputManager.OnDeviceAttached += Offer;

    protected override void OnDisabled() => MyInputManager.OnDeviceAttached -= Offer;

    private void Offer(InputDevice device)
    {
        if (!device.IsKnown && device != InputDevices.Touch)
            StartRoutine(OfferInMenu(device));
    }

    private IEnumerator<Wait?> OfferInMenu(InputDevice device)
    {
        // Gamepads that are connected at the start are reported while the game loads, and new players see the tutorial first.
        while (Windows.IsBlockPanel() || Windows.m_MenuTutorial is { IsPending: true })
            yield return null;
        if (Windows.inGameScene || !device.IsAttached || PlayerDataManager.Instance is not { } player
            || player.HasPlayActtions(device.Name) || Windows.currentPanel == Windows.m_ConfigJoytickPanel)
            yield break;
        Windows.ChangeTo(m_Notice, saveHistory: true, hideCurrentPanel: false);
    }
}
