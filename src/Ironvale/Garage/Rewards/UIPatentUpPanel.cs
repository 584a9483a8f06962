using Ironvale.Engine.Audio;
using Ironvale.Engine.Tweening;
using Ironvale.Engine.UI;
using Ironvale.Profile.Catalogue;
using Ironvale.Services;
using Ironvale.UI.Widgets;

namespace Ironvale.Garage.Rewards;

/// <summary>Celebrates a new rank, or coins and items that came without one.</summary>
public sealed class UIPatentUpPanel : Component
{
    private const float k_scale = 0.2f;
    private const float k_countSeconds = 2;

    public int level { get; set; } = 1;

    public int coins { get; set; }

    public int countItem { get; set; }

    public Sprite? spriteItem { get; set; }

    /// <summary>The text for the new rank; null on the panel for coins and items alone.</summary>
    public Label? m_txTitle { get; set; }

    /// <summary>What the player can buy from this rank on; null on the panel for coins and items alone.</summary>
    public Label? m_Goods { get; set; }

    /// <summary>The badge of the new rank. The panel for coins and items alone shows a picture of coins here.</summary>
    public Image m_imgPatent { get; set; } = null!;

    /// <summary>The number of coins. Its row is hidden if there are none.</summary>
    public Label m_txCoins { get; set; } = null!;

    /// <summary>The number of items. Its row is hidden if there are none.</summary>
    public Label m_txItens { get; set; } = null!;

    public Image m_imgItens { get; set; } = null!;

    public AudioClip? m_ClipEfeftOnOpen { get; set; }

    public void playSound() => AudioManager.PlaySoundUI(m_ClipEfeftOnOpen);

    protected override void OnEnabled()
    {
        if (m_txTitle is not null)
            CelebrateRank(m_txTitle);
        Count(m_txCoins, coins);
        Count(m_txItens, countItem);
        m_imgItens.Sprite = spriteItem;
        var badge = m_imgPatent.Object;
        badge.LocalScale = new Vector3(k_scale);
        Tween.Of(this).Scale(badge, 1.3f, 0.4f).Scale(badge, 1, 0.2f).Play();
    }

    protected override void OnDisabled()
    {
        Tween.StopAll(this);
        foreach (var row in (SceneObject[])[m_txCoins.Object.Parent!, m_txItens.Object.Parent!])
            row.LocalScale = Vector3.One;
    }

    private void CelebrateRank(Label title)
    {
        title.Text = Strings.GetValue("LevelUp.tx_Title", Strings.GetPatent(level)).ToUpper(Strings.cultureInfo);
        m_imgPatent.Texture = UpgradeLibrary.patents.ElementAtOrDefault(level - 1);
        m_Goods?.Text = string.Join(" · ", RankGoods.Describe(level));
        playSound();
        AnalyticsManager.ScreenVisit("PatentUp");
    }

    private void Count(Label text, int amount)
    {
        var row = text.Object.Parent!;
        row.Active = amount > 0;
        if (amount <= 0)
            return;
        (text.Object.Get<NumberDisplay>() ?? text.Object.Add<NumberDisplay>()).SetTargetValue(
            0, amount, "{0:n0} x", k_countSeconds);
        Tween.Of(this).ShakeScale(row, 1, 0.5f).Play();
    }
}
