using Ironvale.Combat.Weapons;
using Ironvale.Content.Catalogue;
using Ironvale.Content.Panels;
using Ironvale.Content.Weapons;
using Ironvale.Foundation;
using Ironvale.Profile;
using Ironvale.UI.Framework;

namespace Ironvale.Gallery.Exhibits.Panels;

/// <summary>One of the game's panels, opened as in the game, with a diorama of a battle behind it.</summary>
public abstract class PanelExhibit : Exhibit
{
    public override float SecondsBeforePicture => 3;

    public sealed override void Show()
    {
        GameLayers.Define();
        KvQueueRunner.Initialize();
        new LitScene().Show();
        var services = new SceneObject("Services");
        services.Add<TimeEventManager>();
        services.Add(new InventoryManager { m_DefaultInventory = WeaponEntry.ReadAll() });
        GameCatalogue.Place(services);
        services.Add<PlayerDataManager>();
        if (!IsForNewcomers)
            StarterKit.GiveTo(PlayerDataManager.Instance!);
        Strings.Init();
        PlaceSettings();
        var windows = Screens.Place();
        windows.StartWindowsManager();
        new SceneObject("Opener").Add<Opener>().Open = () => Open(windows);
    }

    /// <summary>Whether the player is new: without a vehicle, and with the tutorial of the menus.</summary>
    protected virtual bool IsForNewcomers => false;

    /// <summary>Called before the panels are built, which show pictures of the modes and maps that they find then.</summary>
    protected virtual void PlaceSettings() { }

    /// <summary>Called when the main menu is ready.</summary>
    protected abstract void Open(WindowsManager windows);

    private sealed class Opener : Component
    {
        public Action Open { get; set; } = null!;

        protected override void OnFirstFrame() => StartRoutine(CoroutineUtil.CoExecuteAction(Wait.Seconds(1.6), Open));
    }
}
