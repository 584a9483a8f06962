using Ironvale.Engine.Tweening;
using Ironvale.Match;

namespace Ironvale.UI.Hud;

/// <summary>A detector, a round display like a radar, that shows the objects around the player continuously.</summary>
public sealed class SatelliteSystem : DetectorSystem
{
    private const float k_FadeTime = 0.5f;
    private static readonly Wait k_Interval = Wait.Seconds(0.1);
    private readonly HashSet<SceneObject> m_found = [];

    /// <summary>
    /// The index in <see cref="DetectorSystem.m_detectLayer"/> of the kind of objects that only players with an upgrade see; -1
    /// for none.
    /// </summary>
    public int m_IndexLayerPowerUp { get; set; } = -1;

    protected override void ChooseLayers()
    {
        if (m_IndexLayerPowerUp < 0 || Owns(GameConsts.k_INC_SatPowerUpN5))
            return;
        var layers = m_detectLayer;
        ArrayExtensions.RemoveAt(ref layers, m_IndexLayerPowerUp);
        m_detectLayer = layers;
    }

    protected override IEnumerator<Wait?> Watch()
    {
        while (true)
        {
            m_found.Clear();
            foreach (var entity in GameManager.s_EntityGame)
            {
                if (!IsShown(entity, out var away))
                    continue;
                m_found.Add(entity);
                Place(entity, away, out _);
            }
            foreach (var (entity, icon) in m_ListDetected)
            {
                if (icon.InFadeToRemove && icon.Alpha < 0.001f)
                    Remove(entity);
                else if (!m_found.Contains(entity) && !icon.InFadeToRemove)
                    FadeOut(icon);
            }
            yield return k_Interval;
        }
    }

    private static void FadeOut(DetectedIcon icon)
    {
        icon.InFadeToRemove = true;
        icon.sequenceAnime ??= Tween.Of(icon.Image)
            .To(() => icon.Alpha, alpha => icon.Alpha = alpha, 0, k_FadeTime, Ease.Linear);
        icon.sequenceAnime.Restart();
    }
}
