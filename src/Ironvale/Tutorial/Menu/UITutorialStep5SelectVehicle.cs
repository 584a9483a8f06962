using Ironvale.Engine.UI;
using Ironvale.Garage;
using Ironvale.Profile;
using Ironvale.Profile.Catalogue;
using Ironvale.UI.Framework;

namespace Ironvale.Tutorial;

/// <summary>Lets the player choose and buy a vehicle.</summary>
public sealed class UITutorialStep5SelectVehicle : Component
{
    private const int k_stepsToMine = 2;

    private UITutorial m_UITutorial = null!;

    // The copy of the garage's button that buys the vehicle; null until it exists.
    private Button? m_buttonUpdade;
    private Label? m_txt_buttom_cost;
    private bool m_isChoosing;

    public UIUpgradePanel m_UIUpgradePanel { get; set; } = null!;

    public Label m_task { get; set; } = null!;

    public Label m_note { get; set; } = null!;

    /// <summary>The arrow that points to the copied button. It is shown while the button can be used.</summary>
    public UITutorialArrow m_UITutorialArrow { get; set; } = null!;

    /// <summary>The button that skips the tutorial.</summary>
    public Button m_skip { get; set; } = null!;

    private static PlayerDataManager Player => PlayerDataManager.Instance!;

    /// <summary>Buys the vehicle that is shown, if the player's rank is high enough for it.</summary>
    public void onClickBuy()
    {
        if (Player.Level >= TankLibrary.GetTankDataForId(m_UIUpgradePanel.lastVehicleId).minLevel)
            m_UIUpgradePanel.OnClickBayTutorial();
    }

    protected override void OnCreated()
    {
        m_UITutorial = Object.Require<UITutorial>();
        m_UITutorial.onClone += WireButton;
    }

    protected override void OnEnabled()
    {
        if (Player.IsAnyTankUnlocked)
        {
            StartRoutine(m_UIUpgradePanel.OpenMine(() => m_UITutorial.tutorialManager.MoveBy(k_stepsToMine)));
            return;
        }
        m_isChoosing = true;
        Player.onUnlockVehicle += GoOn;
        m_UIUpgradePanel.OnTankSelect += Refresh;
        m_UIUpgradePanel.Allow(vehicles: true);
        // The view turns back from the middle of the list, so that the player sees how many vehicles there are.
        var count = TankLibrary.GetNumberOfDefinitions();
        m_UIUpgradePanel.SelectInitialTank(TankLibrary.GetTankDataForIndex(count / 2).id, animated: false);
        m_UIUpgradePanel.SelectInitialTank(TankLibrary.GetTankDataForIndex(0).id, animated: true);
    }

    protected override void OnDisabled()
    {
        m_buttonUpdade = null;
        m_skip.Navigation = new Navigation(NavigationMode.Automatic);
        if (!m_isChoosing)
            return;
        m_isChoosing = false;
        PlayerDataManager.Instance?.onUnlockVehicle -= GoOn;
        if (!m_UIUpgradePanel.IsAlive())
            return;
        m_UIUpgradePanel.OnTankSelect -= Refresh;
        m_UIUpgradePanel.AllowAll();
    }

    private void GoOn(string vehicleId) => m_UITutorial.tutorialManager.Next();

    private void WireButton()
    {
        m_buttonUpdade = m_UITutorial.instClone[0].Require<Button>();
        m_txt_buttom_cost = m_buttonUpdade.Caption();
        m_buttonUpdade.Clicked.Add(onClickBuy);
        // Left and right don't move the focus, so that they can turn to other vehicles.
        m_buttonUpdade.Navigation = new Navigation(NavigationMode.Explicit, Down: m_skip);
        m_skip.Navigation = new Navigation(NavigationMode.Explicit, Up: m_buttonUpdade, Right: m_buttonUpdade);
        m_buttonUpdade.Object.Add(new TurnsVehicles { m_vehicles = m_UIUpgradePanel.m_HorizontalScrollSnap });
        // Without this, the first key after a click would only show the focus.
        Focus.Set(m_buttonUpdade.Object);
        if (m_UIUpgradePanel.lastVehicleId.Length > 0)
            Refresh(TankLibrary.GetTankDataForId(m_UIUpgradePanel.lastVehicleId));
    }

    private void Refresh(TankTypeDefinition vehicle)
    {
        if (m_buttonUpdade is null)
            return;
        m_buttonUpdade.Interactable = Player.Level >= vehicle.minLevel;
        m_UITutorialArrow.Object.Active = m_buttonUpdade.Interactable;
        var text = m_buttonUpdade.Interactable ? "MenuTutorial.Vehicle" : "MenuTutorial.VehicleRank";
        m_task.Phrase = Phrase.Of(text);
        m_note.Phrase = Phrase.Of(text + "Note");
        m_txt_buttom_cost!.Phrase = m_buttonUpdade.Interactable
            ? Phrase.Of("UpgradePanel.bb_bay2", vehicle.cost)
            : Phrase.Of("UILayoutGridUpgrade.bb_needMorePatent", Strings.GetPatent(vehicle.minLevel), vehicle.cost);
    }
}
