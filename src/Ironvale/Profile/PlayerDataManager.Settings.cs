using Ironvale.Engine.Input;

namespace Ironvale.Profile;

// The current player's settings. The setters don't save them; the settings panels do that when the player leaves them.
public sealed partial class PlayerDataManager
{
    private SettingsData Settings => Current.settingsData;

    /// <summary>The code of the language that the player chose; empty to use the device's language.</summary>
    public string Lang { get => Settings.Lang; set => Settings.Lang = value; }

    // The volumes are in decibels.
    public float MusicVolume { get => Settings.musicVolume; set => Settings.musicVolume = value; }
    public float SfxVolume { get => Settings.sfxVolume; set => Settings.sfxVolume = value; }

    public bool showFPS { get => Settings.showFPS; set => Settings.showFPS = value; }
    public bool IsLeftyMode { get => Settings.isLeftyMode; set => Settings.isLeftyMode = value; }
    public bool EveryplayEnabled { get => Settings.everyplayEnabled; set => Settings.everyplayEnabled = value; }

    /// <summary>The graphics quality from 1 to 5; 0 lets the game choose it.</summary>
    public int UserQualityLevel { get => Settings.userQualityLevel; set => Settings.userQualityLevel = value; }

    // The touch controls: sizes and positions in inches. The left stick is placed from the lower left corner of the screen, the
    // other controls from the lower right corner.
    public float LeftThumbstickSize { get => Settings.LeftThumbstickSize; set => Settings.LeftThumbstickSize = value; }
    public float LeftthumbstickX { get => Settings.LeftthumbstickX; set => Settings.LeftthumbstickX = value; }
    public float LeftthumbstickY { get => Settings.LeftthumbstickY; set => Settings.LeftthumbstickY = value; }
    public float RightThumbstickSize { get => Settings.RightThumbstickSize; set => Settings.RightThumbstickSize = value; }
    public float RightThumbstickX { get => Settings.RightThumbstickX; set => Settings.RightThumbstickX = value; }
    public float RightthumbstickY { get => Settings.RightthumbstickY; set => Settings.RightthumbstickY = value; }
    public float ButtonASize { get => Settings.ButtonASize; set => Settings.ButtonASize = value; }
    public float ButtonAX { get => Settings.ButtonAX; set => Settings.ButtonAX = value; }
    public float ButtonAY { get => Settings.ButtonAY; set => Settings.ButtonAY = value; }
    public float ButtonBSize { get => Settings.ButtonBSize; set => Settings.ButtonBSize = value; }
    public float ButtonBX { get => Settings.ButtonBX; set => Settings.ButtonBX = value; }
    public float ButtonBY { get => Settings.ButtonBY; set => Settings.ButtonBY = value; }
    public float ButtonYSize { get => Settings.ButtonYSize; set => Settings.ButtonYSize = value; }
    public float ButtonYX { get => Settings.ButtonYX; set => Settings.ButtonYX = value; }
    public float ButtonYY { get => Settings.ButtonYY; set => Settings.ButtonYY = value; }

    public void ResetTouchConfigPosition() => Settings.ResetTouchValues();

    /// <summary>Whether the player has chosen controls for the input device with this name.</summary>
    public bool HasPlayActtions(string pDeviceName) =>
        Array.Exists(Settings.playerActions, saved => saved.DeviceName == pDeviceName);

    /// <summary>
    /// Loads the player's controls for a device into a set of actions. Without saved controls, nothing changes.
    /// </summary>
    public void LoadPlayActtions(string pDeviceName, ActionSet? pActions, ref float pLowerDeadZone)
    {
        if (pActions is null || Array.Find(Settings.playerActions, saved => saved.DeviceName == pDeviceName) is not { } found)
            return;
        pActions.Load(found.playActtions);
        pLowerDeadZone = found.LowerDeadZone;
    }

    public void SavePlayActtions(ActionSet? pActions, float pLowerDeadZone) =>
        SavePlayActtions(pActions?.ActiveDevice.Name ?? "", pActions, pLowerDeadZone);

    /// <summary>Stores the controls of a set of actions for a device. They replace earlier ones.</summary>
    public void SavePlayActtions(string pDeviceName, ActionSet? pActions, float pLowerDeadZone)
    {
        if (pActions is null)
            return;
        var made = new PlayerActionsData
        {
            DeviceName = pDeviceName,
            playActtions = pActions.Save(),
            LowerDeadZone = pLowerDeadZone,
        };
        var index = Array.FindIndex(Settings.playerActions, saved => saved.DeviceName == pDeviceName);
        if (index >= 0)
            Settings.playerActions[index] = made;
        else
            Settings.playerActions = [.. Settings.playerActions, made];
    }
}
