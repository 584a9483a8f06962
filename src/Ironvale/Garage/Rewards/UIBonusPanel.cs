using Ironvale.Engine.Audio;
using Ironvale.Services;

namespace Ironvale.Garage.Rewards;

/// <summary>
/// Plays the sound for coins and items that came without a new rank. <see cref="UIPatentUpPanel"/> on the same object shows them.
/// </summary>
public sealed class UIBonusPanel : Component
{
    public AudioClip? m_ClipEfeftOnOpen { get; set; }

    public void playSound() => AudioManager.PlaySoundUI(m_ClipEfeftOnOpen);

    protected override void OnEnabled()
    {
        playSound();
        AnalyticsManager.ScreenVisit("Bonus");
    }
}
