namespace Ironvale.Profile;

/// <summary>A player's settings. The cloud stores them once for each device, not for each player.</summary>
public sealed class SettingsData
{
    public const float C_DefaultLeftThumbstickSize = 0.575f;
    public const float C_DefaultRightThumbstickSize = 0.5f;
    public const float C_DefaultButtonASize = 0.4f;
    public const float C_DefaultButtonBSize = 0.35f;
    public const float C_DefaultButtonYSize = 0.35f;

    public SettingsData() => ResetTouchValues();

    // The touch controls: sizes and positions in inches. The left stick is placed from the lower left corner of the screen, the
    // other controls from the lower right corner.
    public float LeftThumbstickSize { get; set; }
    public float LeftthumbstickX { get; set; }
    public float LeftthumbstickY { get; set; }
    public float RightThumbstickSize { get; set; }
    public float RightThumbstickX { get; set; }
    public float RightthumbstickY { get; set; }
    public float ButtonASize { get; set; }
    public float ButtonAX { get; set; }
    public float ButtonAY { get; set; }
    public float ButtonBSize { get; set; }
    public float ButtonBX { get; set; }
    public float ButtonBY { get; set; }
    public float ButtonYSize { get; set; }
    public float ButtonYX { get; set; }
    public float ButtonYY { get; set; }

    // The volumes are in decibels.
    public float musicVolume { get; set; } = -12;
    public float sfxVolume { get; set; }

    public bool isLeftyMode { get; set; }
    public bool everyplayEnabled { get; set; }

    /// <summary>The code of the chosen language; empty to use the device's language.</summary>
    public string Lang { get; set; } = "";

    public bool showFPS { get; set; }

    /// <summary>The graphics quality from 1 to 5; 0 lets the game choose it.</summary>
    public int userQualityLevel { get; set; }

    public PlayerActionsData[] playerActions { get; set; } = [];

    /// <summary>Puts the touch controls back to their default sizes and positions.</summary>
    public void ResetTouchValues()
    {
        LeftThumbstickSize = C_DefaultLeftThumbstickSize;
        LeftthumbstickX = 0.5f;
        LeftthumbstickY = 0.5f;
        RightThumbstickSize = C_DefaultRightThumbstickSize;
        RightThumbstickX = -0.8f;
        RightthumbstickY = 0.85f;
        ButtonASize = C_DefaultButtonASize;
        ButtonAX = -0.625f;
        ButtonAY = 0.3f;
        ButtonBSize = C_DefaultButtonBSize;
        ButtonBX = -0.3f;
        ButtonBY = 0.65f;
        ButtonYSize = C_DefaultButtonYSize;
        ButtonYX = -0.3f;
        ButtonYY = 1.1f;
    }

    internal SettingsData Copy()
    {
        var copy = (SettingsData)MemberwiseClone();
        copy.playerActions = [.. playerActions];
        return copy;
    }
}
