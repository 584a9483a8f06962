/*
 * Copies the player's settings into three controls and writes each change straight back to
 * PlayerDataManager. Load fills the controls when the panel is enabled and again after a change of
 * language. The handlers set the player's value and pass it on through a notification,
 * AutoSelectLanguage or PerformaceManager. OnEnabled also queues Save as a back action, which
 * announces the settings and stores them.
 */
using Ironvale.Engine.Localisation;
using Ironvale.Engine.UI;
using Ironvale.Profile;
using Ironvale.Services;
using Ironvale.UI.Framework;

namespace Ironvale.UI.Options;

/// <summary>
/// The options for language and graphics. Changes take effect immediately, and are saved when the player goes back.
/// </summary>
public sealed class UIConfigAdvencedPanel : Component
{
    /// <summary>
    /// Has the same order as the dropdown without its first entry, so entry 3 is the language at
    /// index 2. OnLangValueChange relies on this.
    /// </summary>
    private readonly List<Language> m_SupportedLanguages = [];

    /// <summary>The toggle for the display of the frame rate.</summary>
    public Toggle m_FPS { get; set; } = null!;

    public Dropdown m_Language { get; set; } = null!;

    public Dropdown m_graphicQuality { get; set; } = null!;

    private static PlayerDataManager Player => PlayerDataManager.Instance!;

    /// <summary>Shows the present settings in the present language.</summary>
    public void Load()
    {
        m_FPS.IsOn = Player.showFPS;
        m_SupportedLanguages.Clear();
        m_SupportedLanguages.AddRange(Texts.Languages.OrderBy(
            static language => language.Name, StringComparer.OrdinalIgnoreCase));
        m_Language.Options =
        [
            new DropdownOption(Strings.AutoLanguager),
            .. m_SupportedLanguages.Select(static language => new DropdownOption(language.Name)),
        ];
        // FindIndex returns -1 if no language has the player's code, as with an empty one, and the
        // sum 0 then selects the automatic entry.
        m_Language.Index = 1 + m_SupportedLanguages.FindIndex(static language => language.Code == Player.Lang);
        m_graphicQuality.Options =
        [
            new DropdownOption(Strings.GraphicQualityAutoAdaptive),
            new DropdownOption(Strings.GraphicQualityLower),
            new DropdownOption(Strings.GraphicQualityMidleLower),
            new DropdownOption(Strings.GraphicQualityMidle),
            new DropdownOption(Strings.GraphicQualityHigh),
            new DropdownOption(Strings.GraphicQualityUltraHigh),
        ];
        // The quality level is used directly as the index, so the order of the options above must
        // not change without converting saved levels.
        m_graphicQuality.Index = PerformaceManager.Instance?.UserQualityLevel ?? Player.UserQualityLevel;
    }

    public void Save()
    {
        TimeEventManager.PostNotification(GameConsts.K_EVENT_CFG_CHANGE);
        Player.SaveDataAsync();
    }

    public void OnFPSValueChange(bool pValue)
    {
        Player.showFPS = pValue;
        TimeEventManager.PostNotification(GameConsts.K_EVENT_CFG_CHANGE);
    }

    /// <summary>Changes the language. The first entry uses the language of the device.</summary>
    public void OnLangValueChange(int pIndex)
    {
        Player.Lang = pIndex > 0 ? m_SupportedLanguages[pIndex - 1].Code : "";
        AutoSelectLanguage.Instance?.SetLanguage();
        // The options hold finished texts, so they are built again to appear in the new language.
        Load();
    }

    public void OnGQualityValueChange(int pIndex)
    {
        // Stored first, so that the choice is kept even when there is no PerformaceManager to
        // apply it.
        Player.UserQualityLevel = pIndex;
        if (PerformaceManager.Instance is not { } performance)
            return;
        performance.UserQualityLevel = pIndex;
        performance.SetupQuality();
    }

    protected override void OnEnabled()
    {
        Load();
        WindowsManager.Instance!.OnBackAction!.Enqueue(Save);
        AnalyticsManager.ScreenVisit("settings", ("Option", "Advenced"));
    }

    protected override void OnFirstFrame()
    {
        m_FPS.Changed.Add(OnFPSValueChange);
        m_Language.Changed.Add(OnLangValueChange);
        m_graphicQuality.Changed.Add(OnGQualityValueChange);
    }
}
