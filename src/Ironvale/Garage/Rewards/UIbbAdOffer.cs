using Ironvale.Engine.UI;
using Ironvale.Services;
using Ironvale.UI.Framework;

namespace Ironvale.Garage.Rewards;

/// <summary>The button that offers coins for watching a video. It is shown only while a video is available.</summary>
public sealed class UIbbAdOffer : Component
{
    private const float k_checkSeconds = 0.5f;

    private bool m_init;

    public Button m_bbAdOffer { get; set; } = null!;

    public void ClickAdOffer() => WindowsManager.Instance!.showAdOffer();

    /// <summary>
    /// Shows and hides the button. The panel that contains the button must run this routine, because routines of a hidden button
    /// don't run.
    /// </summary>
    public IEnumerator<Wait?> CheckAdOffer()
    {
        m_bbAdOffer.Object.Active = false;
        while (!AdManager.InstanceExists)
            yield return null;
        if (!m_init)
            AdManager.Instance!.CacheAdRewarded();
        m_init = true;
        while (AdManager.Instance is { } ads)
        {
            m_bbAdOffer.Object.Active = ads.offerAD && ads.isCached;
            yield return Wait.Seconds(k_checkSeconds);
        }
    }
}
