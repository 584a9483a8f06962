using Ironvale.Combat.Control;
using Ironvale.Engine.Input;
using Ironvale.Engine.UI;
using Ironvale.Profile;
using Ironvale.UI.Framework;

namespace Ironvale.UI.Options;

/// <summary>Offers to set up a gamepad of unknown layout when it is attached, until it has controls of its own.</summary>
public sealed class UIUnknownJoystick : Component
{
    public UiRect m_Notice { get; set; } = null!;

    private static WindowsManager Windows => WindowsManager.Instance!;

    /// <summary>Leads to the gamepad's options, and from there back to where the player was.</summary>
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
        // Those that are there from the start are told of while the game loads, and new players have other things to learn first.
        while (Windows.IsBlockPanel() || Windows.m_MenuTutorial is { IsPending: true })
            yield return null;
        if (Windows.inGameScene || !device.IsAttached || PlayerDataManager.Instance is not { } player
            || player.HasPlayActtions(device.Name) || Windows.currentPanel == Windows.m_ConfigJoytickPanel)
            yield break;
        Windows.ChangeTo(m_Notice, saveHistory: true, hideCurrentPanel: false);
    }
}
