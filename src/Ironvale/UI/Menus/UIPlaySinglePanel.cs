/*
 * Follows the territory chosen on the campaign's map: MapChanged looks up its level, sets up the
 * game for it, places an instance of its rules and shows the details. The objectives are read from
 * that instance, so it has to exist before changeMapAnime runs, and it is destroyed on the next
 * choice or when the panel closes. Continue starts the level, directly or after a rewarded video.
 */
using Ironvale.Engine.Audio;
using Ironvale.Engine.Input;
using Ironvale.Engine.Tweening;
using Ironvale.Engine.UI;
using Ironvale.Match;
using Ironvale.Match.Objectives;
using Ironvale.Match.Rules;
using Ironvale.Online;
using Ironvale.Profile;
using Ironvale.Services;
using Ironvale.UI.Framework;
using Ironvale.UI.Hud;
using Ironvale.UI.Widgets;

namespace Ironvale.UI.Menus;

/// <summary>The campaign: a map of its levels, and the objectives and rewards of the chosen one.</summary>
public sealed class UIPlaySinglePanel : Singleton<UIPlaySinglePanel>
{
    private SinglePlayerRulesProcessor? m_SinglePlayerRulesProcessor;
    /// <summary>
    /// The chosen level; null if no territory is chosen or its level's name isn't in the list.
    /// </summary>
    private SceneItemDetail? m_Map;
    /// <summary>
    /// True until a level is first shown after opening; that one appears without animation or
    /// sound.
    /// </summary>
    private bool m_FirstOpen = true;
    private Tween? m_SequenceImgChange;

    public Button m_ButtonContinue { get; set; } = null!;

    public Image m_picture { get; set; } = null!;

    public Label m_title { get; set; } = null!;

    /// <summary>
    /// The name of the map on which the level is played and the level's number, or the other level that must be won to open this
    /// one.
    /// </summary>
    public Label m_number { get; set; } = null!;

    /// <summary>The coins that the level's objectives still pay.</summary>
    public UIImageText m_coins { get; set; } = null!;

    public UISelecteTerritory[] m_territories { get; set; } = [];

    public ObjectiveUI[] m_ObjectiveInstances { get; set; } = [];

    public ObjectiveRewardUI m_ObjectiveRewardUI { get; set; } = null!;

    public UiGroup m_CanvasGroupAnime { get; set; } = null!;

    public AudioClip? m_SelectMapSound { get; set; }

    /// <summary>Called when the panel opens, because the state of the levels may have changed.</summary>
    public Action? onShown { get; set; }

    /// <summary>Called when a level was chosen.</summary>
    public Action? onChosen { get; set; }

    public void PlaySelectSound() => AudioManager.PlaySoundUI(m_SelectMapSound);

    /// <summary>Shows the chosen level. Called by the level's territory on the campaign's map.</summary>
    public void MapChanged()
    {
        // The previous level's rules go first, so that no more than one placed instance is held,
        // even if no level is found below.
        ForgetRules();
        var chosen = UISelecteTerritory.s_lastSelect;
        var settings = GameSettings.Instance!;
        m_ButtonContinue.Interactable = chosen is { avaliableForPlayer: true };
        onChosen?.Invoke();
        var index = chosen is null ? -1 : settings.singlePlayerMapList.FindIndexByName(chosen.LevelName);
        m_Map = index < 0 ? null : settings.singlePlayerMapList[index];
        if (m_Map is null)
        {
            m_picture.Enabled = false;
            return;
        }
        settings.SetupSinglePlayer(index, new ModeDetails(m_Map.name, m_Map.description, m_Map.rulesProcessor));
        // Stays null for a level without a rules processor; ShowObjectives then works with an
        // empty list.
        m_SinglePlayerRulesProcessor = m_Map.rulesProcessor?.Place().Require<SinglePlayerRulesProcessor>();
        if (m_FirstOpen)
        {
            m_FirstOpen = false;
            changeMapAnime();
            return;
        }
        // The callback reads m_Map when it runs, so it shows the level that is current at that
        // moment.
        m_CanvasGroupAnime.playAnimation(ref m_SequenceImgChange, changeMapAnime);
        PlaySelectSound();
    }

    /// <summary>
    /// Plays directly if ShowRewardedVideo returns false or there is no AdManager, since null isn't
    /// true either. If it returns true, ResultAd decides.
    /// </summary>
    public void OnClickContinue()
    {
        if (m_Map is not { } map)
            return;
        // A level under development only shows a message, so the player needn't watch a video for it.
        if (map.underDevelopment || !KvRemoteSettings.ShowVideoToPlaySingle
            || AdManager.Instance?.ShowRewardedVideo(ResultAd, pForceAdOffer: false) != true)
            Play();
    }

    protected override void OnEnabled()
    {
        var levels = GameSettings.Instance?.singlePlayerMapList.itemList.FindAll(static map => map.enabled) ?? [];
        // Two passes: every territory has looked up its level before the first one is opened.
        foreach (var territory in m_territories)
            territory.FindLevel(levels);
        foreach (var territory in m_territories)
            territory.Open();
        onShown?.Invoke();
        if (KvRemoteSettings.ShowVideoToPlaySingle)
            AdManager.Instance?.CacheAdRewarded();
    }

    protected override void OnFrame()
    {
        var device = InputDevices.Active;
        if (device[PadControl.RightBumper].Steps)
            Focus.Move(Direction.Right);
        else if (device[PadControl.LeftBumper].Steps)
            Focus.Move(Direction.Left);
    }

    protected override void OnDisabled()
    {
        // The rules were placed for this panel's display, and the next opening should again show
        // its first level at once.
        ForgetRules();
        m_FirstOpen = true;
    }

    /// <summary>
    /// Only a video watched to the end starts the level; after any other result the player stays on
    /// the panel.
    /// </summary>
    private void ResultAd(string name, AdShowResult result, string error)
    {
        if (result == AdShowResult.Finished)
            Play();
    }

    private void Play() => LobbyManager.Instance!.CreateSinglePlayerGame(m_Map!);

    private void ForgetRules()
    {
        // The instance may already have been destroyed elsewhere, so it is checked for being alive
        // and not just for null.
        if (m_SinglePlayerRulesProcessor.IsAlive())
            m_SinglePlayerRulesProcessor.Object.Destroy();
        m_SinglePlayerRulesProcessor = null;
    }

    private void changeMapAnime()
    {
        if (m_Map is not { } map)
            return;
        m_picture.Texture = map.texture;
        m_picture.Enabled = map.texture is not null;
        m_title.Text = map.name;
        // Only enabled levels count for the number, the total and the level before.
        var levels = GameSettings.Instance!.singlePlayerMapList.itemList.FindAll(static one => one.enabled);
        var index = levels.IndexOf(map);
        // With ten enabled levels, the one at index 3 is shown as number 4 of 10, or, while
        // locked, with the name of the level at index 2. The first level has none before it, so it
        // always shows its number.
        m_number.Phrase = index > 0 && !m_ButtonContinue.Interactable
            ? Phrase.Of("PlaySinglePanel.locked", levels[index - 1].name)
            : Phrase.Of("PlaySinglePanel.level", map.land.ToUpper(Strings.cultureInfo), index + 1, levels.Count);
        ShowObjectives(map);
    }

    private void ShowObjectives(SceneItemDetail map)
    {
        var objectives = m_SinglePlayerRulesProcessor?.objectives ?? [];
        for (var i = 0; i < m_ObjectiveInstances.Length; i++)
        {
            // Rows beyond the level's objectives are hidden: with three objectives and five rows,
            // the last two.
            m_ObjectiveInstances[i].Object.Active = i < objectives.Length;
            if (i >= objectives.Length)
                continue;
            // Only the first objective is given the level's goal.
            m_ObjectiveInstances[i].Setup(objectives[i], useSummary: false, goal: i == 0 ? map.goal : null);
            m_ObjectiveInstances[i].ShowCoins(objectives[i], objectives[i].CanPay);
        }
        // The first objective isn't a star. Four objectives make three stars, and the reward is
        // offered while at least one of them is locked. With a single objective, All is true for
        // the empty rest, so no reward shows.
        var hasAllStars = objectives.Skip(1).All(static star => star.lockState != LockState.Locked);
        m_ObjectiveRewardUI.Setup(
            objectives.Length > 0 && !hasAllStars && map.reward.Count > 0, objectives.Length - 1, map.reward);
        // Objectives that can't pay any more are left out, and a sum of zero hides the coins.
        var coins = objectives.Where(static one => one.CanPay).Sum(static one => DailyRewards.CoinsOf(one.reward));
        m_coins.Object.Active = coins > 0;
        m_coins.text.Text = Strings.FormatWithCulture("{0:n0}", coins);
    }
}
