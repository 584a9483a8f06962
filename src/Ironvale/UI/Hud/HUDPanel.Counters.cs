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
/// Shows the player's score, coins, rank, lives and selected secondary weapon. The texts blink when they change, and the icons of
/// the lives and the weapon pulse. While coins arrive quickly, their number shines.
/// </summary>
public sealed partial class HUDPanel
{
    /// <summary>The opacity of texts while they blink, and of the light behind a row of the leaderboard.</summary>
    public const float k_blinkAlpha = 80 / 255f;

    private const float k_blinkSeconds = 0.3f;
    private const float k_pulseScale = 1.5f;
    private const float k_pulseSeconds = 0.2f;

    /// <summary>The seconds in which the shining number of coins gets its usual colour again.</summary>
    private const float k_shineSeconds = 0.5f;

    private static readonly Color s_shine = Color.FromRgb(0xFFD35C);

    private readonly Dictionary<Graphic, Tween> m_ListAnime = [];

    private Color m_coinColour;
    private Tween? m_shine;

    public Label m_tx_Score { get; set; } = null!;

    /// <summary>The text for the player's coins.</summary>
    public Label m_tx_Medal { get; set; } = null!;

    /// <summary>The text for the remaining number of the secondary weapon.</summary>
    public Label m_tx_Mines { get; set; } = null!;

    public Label m_tx_Lives { get; set; } = null!;

    /// <summary>The badge of the player's rank.</summary>
    public Image m_im_patent { get; set; } = null!;

    public Graphic m_im_Lives { get; set; } = null!;

    public Image m_im_SecondaryWeapon { get; set; } = null!;

    /// <summary>The kind of equipment that comes next. It is hidden if the tank doesn't carry several.</summary>
    public Image m_im_NextWeapon { get; set; } = null!;

    /// <summary>
    /// Shows the selected secondary weapon and how many pieces are left. The tank of this device's player calls this at every
    /// change.
    /// </summary>
    public void UpdateMines(int controllerId, ArtefactDefinition definition, int count, ArtefactDefinition? next = null)
    {
        var isArmed = definition.artefactType != 0;
        m_im_NextWeapon.Object.Active = next?.texture is not null;
        m_im_NextWeapon.Texture = next?.texture;
        m_tx_Mines.Object.Active = isArmed;
        m_im_SecondaryWeapon.Object.Active = isArmed && definition.texture is not null;
        if (!isArmed)
            return;
        m_im_SecondaryWeapon.Texture = definition.texture;
        ChangeText(m_tx_Mines, count.ToString(CultureInfo.InvariantCulture));
        Pulse(m_im_SecondaryWeapon);
    }

    /// <summary>
    /// Places the selected secondary weapon, such as a mine. A click on its picture calls this method. If the click was a shot at
    /// an enemy under the picture, the method does nothing.
    /// </summary>
    public void PlaceEquipment()
    {
        if (GameManager.OwnTank?.m_PlayMove is { IsShotThroughButton: false } controls)
            controls.PlaceEquipment();
    }

    /// <summary>
    /// Selects the next kind of equipment. A click on its picture calls this method, which does nothing if the click was a shot.
    /// </summary>
    public void SelectNextEquipment()
    {
        if (GameManager.OwnTank?.m_PlayMove is { IsShotThroughButton: false } controls)
            controls.SelectNextEquipment();
    }

    /// <summary>
    /// Hides the secondary weapon of the last round. When the next round begins, the tank shows its full stock.
    /// </summary>
    public static void HideMines() => Instance?.UpdateMines(0, ArtefactLibrary.s_BlankArtefactDefinition, 0);

    /// <param name="userId">The id of the player.</param>
    /// <param name="level">The rank, from 1 on.</param>
    public void UpdatePatent(string userId, int level) =>
        m_im_patent.Texture = UpgradeLibrary.patents.ElementAtOrDefault(level - 1);

    public void UpdateScore(string userId, uint score) => ChangeText(m_tx_Score, Phrase.Format("{0:n0}", score));

    private void UpdateMedal(string userId, int coins)
    {
        var text = Phrase.Of("Geral.Coin", coins);
        if (m_shine is { IsPlaying: true } || (m_ListAnime.TryGetValue(m_tx_Medal, out var blink) && blink.IsPlaying))
            Shine(text);
        else
            ChangeText(m_tx_Medal, text);
        if (m_Results.m_Gains.Object.ActiveInTree)
            m_Results.m_Gains.ShowCoins(Earned().Coins);
    }

    private void ShowPlayer()
    {
        if (PlayerDataManager.Instance is { } player)
        {
            UpdateMedal(player.CurrentUserID, player.CurrencyWithRound);
            UpdateScore(player.CurrentUserID, player.ScoreWithRound);
            UpdatePatent(player.CurrentUserID, player.Level);
        }
        // Only levels of the campaign show the number of lives. In the training it is unlimited.
        m_tx_Lives.Object.Active = m_im_Lives.Object.Active =
            !GameManager.IsMultiPlayerMode && GameSettings.Instance is not { gameType: NetworkGameType.Tutorial };
    }

    private void LivesChange(object? payload)
    {
        if (payload is not HealthCustom health)
            return;
        // The property "lives" tells how many times the tank can still return. The present life is added, so that a player who
        // still fights never reads 0.
        ChangeText(m_tx_Lives, (health.lives + 1).ToString(CultureInfo.InvariantCulture));
        Pulse(m_im_Lives);
    }

    private void ChangeText(Label text, Phrase value)
    {
        text.Phrase = value;
        Animate(text, static (tween, text) => Fade(Fade(tween, text, k_blinkAlpha), text, 1));
    }

    /// <summary>Shows a number of coins that changes again before the text has blinked, which would keep it dim.</summary>
    private void Shine(Phrase coins)
    {
        m_tx_Medal.Phrase = coins;
        m_ListAnime[m_tx_Medal].Pause();
        if (m_shine is null)
        {
            m_coinColour = m_tx_Medal.Color.WithAlpha(1);
            m_shine = Tween.Of(m_tx_Medal)
                .Wait(k_shineSeconds)
                .To(() => m_tx_Medal.Color, colour => m_tx_Medal.Color = colour, m_coinColour, k_shineSeconds);
        }
        m_tx_Medal.Color = s_shine;
        m_shine.Restart();
    }

    private void Pulse(Graphic icon) => Animate(
        icon, static (tween, icon) =>
            tween.Scale(icon.Object, k_pulseScale, k_pulseSeconds).Scale(icon.Object, 1, k_pulseSeconds));

    private void Animate(Graphic what, Func<Tween, Graphic, Tween> build)
    {
        if (!m_ListAnime.TryGetValue(what, out var tween))
        {
            // The rows of the leaderboard exist for one match only.
            foreach (var gone in m_ListAnime.Keys.Where(static one => !one.IsAlive()))
                m_ListAnime.Remove(gone);
            m_ListAnime[what] = tween = build(Tween.Of(what), what);
        }
        // Numbers that change many times a second would stay dim if each change began a new animation.
        if (!tween.IsPlaying)
            tween.Restart();
    }

    private static Tween Fade(Tween tween, Graphic what, float to) =>
        tween.To(() => what.Color.A, alpha => what.Color = what.Color.WithAlpha(alpha), to, k_blinkSeconds);
}
