using System.Globalization;
using Ironvale.Combat.Damage;
using Ironvale.Combat.Items;
using Ironvale.Engine.Tweening;
using Ironvale.Engine.UI;
using Ironvale.Match;
using Ironvale.Profile;
using Ironvale.Profile.Catalogue;

namespace Ironvale.UI.Hud;

/// <summary>
/// What the player has: score, coins, rank, lives and the selected secondary weapon. Each blinks or pulses as it changes.
/// </summary>
public sealed partial class HUDPanel
{
    /// <summary>How faint texts become as they blink, and the light of a row at rest.</summary>
    public const float k_blinkAlpha = 80 / 255f;

    private const float k_blinkSeconds = 0.3f;
    private const float k_pulseScale = 1.5f;
    private const float k_pulseSeconds = 0.2f;

    private readonly Dictionary<Graphic, Tween> m_ListAnime = [];

    public Label m_tx_Score { get; set; } = null!;

    /// <summary>Coins.</summary>
    public Label m_tx_Medal { get; set; } = null!;

    /// <summary>How many of the secondary weapon are left.</summary>
    public Label m_tx_Mines { get; set; } = null!;

    public Label m_tx_Lives { get; set; } = null!;

    /// <summary>The badge of the player's rank.</summary>
    public Image m_im_patent { get; set; } = null!;

    public Graphic m_im_Lives { get; set; } = null!;

    public Image m_im_SecondaryWeapon { get; set; } = null!;

    /// <summary>Called by the tank of this device's player whenever the selected secondary weapon or its count changes.</summary>
    public void UpdateMines(int controllerId, ArtefactDefinition definition, int count)
    {
        var isArmed = definition.artefactType != 0;
        m_tx_Mines.Object.Active = isArmed;
        m_im_SecondaryWeapon.Object.Active = isArmed && definition.texture is not null;
        if (!isArmed)
            return;
        m_im_SecondaryWeapon.Texture = definition.texture;
        ChangeText(m_tx_Mines, count.ToString(CultureInfo.InvariantCulture));
        Pulse(m_im_SecondaryWeapon);
    }

    /// <summary>What was left in the last round is shown no more. The tank gets its full stock as the next one begins.</summary>
    public static void HideMines() => Instance?.UpdateMines(0, ArtefactLibrary.s_BlankArtefactDefinition, 0);

    /// <param name="userId">The player's.</param>
    /// <param name="level">From 1 on.</param>
    public void UpdatePatent(string userId, int level) =>
        m_im_patent.Texture = UpgradeLibrary.patents.ElementAtOrDefault(level - 1);

    public void UpdateScore(string userId, uint score) => ChangeText(m_tx_Score, Phrase.Format("{0:n0}", score));

    private void UpdateMedal(string userId, int coins)
    {
        ChangeText(m_tx_Medal, Phrase.Of("Geral.Coin", coins));
        if (m_Results.m_Gains.Object.ActiveInTree)
            m_Results.m_Gains.ShowCoins(Earned().Coins);
    }

    private void ShowPlayer()
    {
        if (PlayerDataManager.Instance is { } player)
        {
            UpdateMedal(player.CurrentUserID, player.CurrencyWithRound);
            UpdateScore(player.CurrentUserID, player.Score);
            UpdatePatent(player.CurrentUserID, player.Level);
        }
        // In the training one comes back as often as it takes.
        m_tx_Lives.Object.Active = m_im_Lives.Object.Active =
            !GameManager.IsMultiPlayerMode && GameSettings.Instance is not { gameType: NetworkGameType.Tutorial };
    }

    private void LivesChange(object? payload)
    {
        if (payload is not HealthCustom health)
            return;
        ChangeText(m_tx_Lives, health.lives.ToString(CultureInfo.InvariantCulture));
        Pulse(m_im_Lives);
    }

    private void ChangeText(Label text, Phrase value)
    {
        text.Phrase = value;
        Animate(text, static (tween, text) => Fade(Fade(tween, text, k_blinkAlpha), text, 1));
    }

    private void Pulse(Graphic icon) => Animate(
        icon, static (tween, icon) =>
            tween.Scale(icon.Object, k_pulseScale, k_pulseSeconds).Scale(icon.Object, 1, k_pulseSeconds));

    private void Animate(Graphic what, Func<Tween, Graphic, Tween> build)
    {
        if (!m_ListAnime.TryGetValue(what, out var tween))
            m_ListAnime[what] = tween = build(Tween.Of(what), what);
        tween.Restart();
    }

    private static Tween Fade(Tween tween, Graphic what, float to) =>
        tween.To(() => what.Color.A, alpha => what.Color = what.Color.WithAlpha(alpha), to, k_blinkSeconds);
}
