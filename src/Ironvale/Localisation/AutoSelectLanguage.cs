using Ironvale.Engine.Localisation;
using Ironvale.Profile;

namespace Ironvale.Localisation;

/// <summary>
/// Shows the game in the language that the player has chosen, or else in the device's. Create this object after
/// <see cref="PlayerDataManager"/>, which knows the player's choice.
/// </summary>
public sealed class AutoSelectLanguage : PersistentSingleton<AutoSelectLanguage>
{
    private Language? m_SystemLanguage;

    /// <summary>
    /// Switches to the player's language. Call it after the player has chosen one. Nothing changes if the game has no texts in
    /// that language.
    /// </summary>
    public void SetLanguage()
    {
        var chosen = PlayerDataManager.Instance?.Lang;
        var language = string.IsNullOrEmpty(chosen) ? Texts.OfDevice : Texts.Find(chosen);
        if (language is null || language == m_SystemLanguage)
            return;
        m_SystemLanguage = language;
        Texts.Choose(language);
    }

    protected override void OnCreated()
    {
        base.OnCreated();
        if (!IsRegistered)
            return;
        SetLanguage();
        Strings.Init();
    }

    protected override void OnPauseChanged(bool paused)
    {
        if (!paused)
            SetLanguage();
    }
}
