/*
 * Place builds a hidden canvas with all steps, gives them to a TutorialManager and returns the
 * MenuTutorial that runs them. AddSteps reads the parts of the main menu, the garage and the
 * upgrade panel, so these have to be filled before. Each step starts with AddStep or AddEmpty.
 * AddCard then adds the explanation, Open keeps regions bright, LendButton puts a working twin
 * over a button of the panel, and AddArrow points at something. The name of a step is also part of
 * the key for its texts, and its position in the sequence matters to the steps that jump.
 */
using Ironvale.Content.Panels.Parts;
using Ironvale.Engine.Input;
using Ironvale.Engine.UI;
using Ironvale.Garage;
using Ironvale.Garage.Upgrades;
using Ironvale.Tutorial;
using Ironvale.UI.Framework;
using Ironvale.UI.Menus;

namespace Ironvale.Content.Panels;

/// <summary>
/// The first steps in the menus. Each step darkens everything except the part that it is about, and explains it on a card.
/// <see cref="MenuTutorial"/> is the behaviour.
/// </summary>
internal static class MenuLessons
{
    // The space between a card and the part that it explains, for an arrow that bounces.
    private const float ArrowRoom = 100;

    /// <summary>
    /// Shared by the pieces of cover and the dark image of each step, so that they look the same.
    /// </summary>
    private static readonly Color Dark = Color.FromRgb(0x0A0E17).WithAlpha(0.78f);

    /// <summary>
    /// Glass without its transparency. The skip button lies over the usual back button, which would
    /// otherwise shine through.
    /// </summary>
    private static readonly PanelStyle Opaque = Theme.Glass with
    {
        Top = Theme.Glass.Top.WithAlpha(1), Bottom = Theme.Glass.Bottom.WithAlpha(1),
    };

    private static readonly Template Cover = new("LessonCover", static cover =>
    {
        cover.Add<UiRect>();
        cover.Add(new Image { Color = Dark });
    });

    /// <summary>
    /// Only a border: the inside is clear, and the frame doesn't take the pointer, so that what it
    /// surrounds can still be pressed.
    /// </summary>
    private static readonly Template Frame = new("LessonFrame", static frame =>
    {
        frame.Add<UiRect>();
        frame.Add(new Panel
        {
            Style = new PanelStyle(Color.Clear, Theme.SmallRadius)
            {
                Border = Theme.Accent,
                BorderWidth = 3,
            },
            TakesPointer = false,
        });
    });

    /// <summary>
    /// Needs the panels and their behaviours in windows to be complete, because the steps keep
    /// references to their parts.
    /// </summary>
    public static MenuTutorial Place(SceneObject root, WindowsManager windows)
    {
        var place = new SceneObject("MenuTutorial", root);
        var canvas = Ui.MakeCanvas("Steps", order: 1, place);
        // The canvas is off in two ways, as an object and as a component. Both have to be switched
        // on before a step can be seen.
        canvas.Object.Active = false;
        canvas.Object.Require<Canvas>().Enabled = false;
        // The button covers the usual back button.
        var skip = canvas.AddMenuButton("Skip", Phrase.Of("MenuTutorial.bb_skip"), Opaque, "", PadControl.Action2);
        skip.Rect.At(Align.BottomLeft, MenuFrame.Side, 40, 140, 52);
        skip.Clicked.Add(windows.PressBackButton);
        // Added before the steps are made, because AddNote looks for it on the canvas.
        var steps = canvas.Object.Add<TutorialManager>();
        // AddSteps is an iterator, but spreading it into the list runs it to its end here. All
        // steps therefore exist from the start, in the order in which they are returned.
        steps.m_Tutorial = [new tutorialItem("menu", [.. AddSteps(canvas, windows, skip)])];
        // The button was added before the steps and would lie behind their dark images. The
        // highest index brings it to the front.
        skip.Object.SiblingIndex = int.MaxValue;
        return place.Add(new MenuTutorial { m_tutorialManager = steps });
    }

    // The steps themselves skip others by number: players who already have a vehicle go from "Welcome" five steps ahead to
    // "BuyMine", and those who have the mine go from there two steps ahead to the last step. So the number of steps in between
    // must stay.
    private static IEnumerable<UITutorial> AddSteps(UiRect canvas, WindowsManager windows, Button skip)
    {
        var menu = windows.m_MainPanel!;
        var main = menu.Object.Require<UIMainPanel>();
        var garagePanel = windows.m_UpgradePanel!;
        var garage = garagePanel.Object.Require<UIUpgradePanel>();
        var gridPanel = windows.m_Upgrade_Panel2!;
        var grid = gridPanel.Object.Require<UILayoutGridUpgrade>();
        // The first list is the line "Equipment" from GaragePanel. Its scroll view lies inside the
        // visible well, so the parent is the part to frame.
        var equipment = garage.m_avaliableItensUpgrade[0].Object.Parent!.Require<UiRect>();

        var training = AddStep(canvas, "Training", menu);
        AddCard(training, Icons.Flag, main.m_bb_play.Rect, AlingEnhum.rigth, ArrowRoom);
        PointAt(training, main.m_bb_play.Rect, AlingEnhum.rigth);
        // The twin comes from the same method as the real button and so has its click handler as
        // well. The click also ends this step.
        LendButton(training, main.m_bb_play, step => MainPanel.AddPlay(step, main), goesOn: true);
        training.Object.Add<UITutorialStep1Training>();
        yield return training;

        yield return AddGift(canvas, menu);

        var open = AddStep(canvas, "OpenGarage", menu);
        AddCard(open, Icons.Wrench, main.m_bb_garage.Rect, AlingEnhum.rigth, ArrowRoom);
        PointAt(open, main.m_bb_garage.Rect, AlingEnhum.rigth);
        // AddGarage gives null for an empty garage panel, so this step needs a filled one.
        LendButton(open, main.m_bb_garage, step => MainPanel.AddGarage(step, windows)!, goesOn: true);
        yield return open;

        // The vehicle's name reaches into its picture from the left.
        var picture = garage.m_PanelVehicle.Rect.Add("BesideName").Fill(new Edges(20, 0, 0, 0));
        var welcome = AddNote(canvas, "Welcome", Icons.Wrench, garagePanel, picture, AlingEnhum.bottom);
        welcome.Object.Add(new UITutorialStep4MsgVehicle { m_UIUpgradePanel = garage });
        yield return welcome;
        // Counted from 0, "Welcome" is step 3 and "BuyMine" is step 8. These two empty steps are
        // numbers 4 and 5 and keep that distance at five.
        yield return AddEmpty(canvas);
        yield return AddEmpty(canvas);

        var buy = AddStep(canvas, "Vehicle", garagePanel, usesPanel: true);
        // The lines of the card are found by name. "Note" exists only because AddCard adds one
        // unless told otherwise.
        var buyLines = AddCard(buy, Icons.Coins, garage.m_bb_select.Rect, AlingEnhum.left).Object.Find("Lines")!;
        // A click doesn't end this step by itself, because goesOn stays false. The blank caption
        // is replaced when the twin is made.
        LendButton(buy, garage.m_bb_select, static step => MenuFrame.MakeMain(step, "Select", " "));
        // The row of vehicles reaches up into the top bar. That part of it stays dark.
        Open(buy, garage.m_HorizontalScrollSnap.Object.Require<UiRect>().Add("InView").Fill(new Edges(0, 48, 0, 0)));
        // The player needs the values of the vehicles to compare them.
        Open(buy, garage.m_UIDatasheet.Object.Parent!.Require<UiRect>());
        buy.Object.Add(new UITutorialStep5SelectVehicle
        {
            m_task = buyLines.Find("Task")!.Require<Label>(),
            m_note = buyLines.Find("Note")!.Require<Label>(),
            m_UIUpgradePanel = garage,
            m_UITutorialArrow = AddArrow(buy, garage.m_bb_select.Rect, AlingEnhum.top),
            m_skip = skip,
        });
        yield return buy;

        var mine = AddStep(canvas, "SelectMine", garagePanel, usesPanel: true);
        var mineLines = AddCard(mine, Icons.Bomb, equipment, AlingEnhum.top, ArrowRoom).Object.Find("Lines")!;
        // The player first has to choose the mine in the list, so the button for upgrades doesn't
        // get the focus at the start.
        LendButton(mine, garage.m_bb_upgrade, GaragePanel.MakeUpgrades, takesFocus: false);
        Open(mine, equipment, isFramed: true);
        // The first arrow has no target yet, because the item to point at isn't known while the
        // steps are built. The second one has the upgrade button as its fixed target.
        mine.Object.Add(new UITutorialStep7SelectMine
        {
            m_task = mineLines.Find("Task")!.Require<Label>(),
            m_note = mineLines.Find("Note")!.Require<Label>(),
            m_UIUpgradePanel = garage,
            m_UITutorialArrow = AddArrow(mine, null, AlingEnhum.top),
            m_UITutorialArrow2 = AddArrow(mine, garage.m_bb_upgrade.Rect, AlingEnhum.top),
        });
        yield return mine;

        var price = AddStep(canvas, "BuyMine", gridPanel, usesPanel: true);
        price.m_autoBuild = false;
        AddCard(price, Icons.Bomb, grid.m_bb_Select.Rect, AlingEnhum.left);
        LendButton(price, grid.m_bb_Select, static step => MenuFrame.MakeMain(step, "Buy", " "), takesFocus: false);
        // The details are framed as well as the button, so that the player can read them before
        // buying.
        Open(price, grid.m_ScrollDetail.Object.Require<UiRect>(), isFramed: true);
        price.Object.Add(new UITutorialStep8BayMine
        {
            m_UILayoutGridUpgrade = grid,
            m_UIUpgradePanel = garage,
            m_UITutorialArrow = AddArrow(price, null, AlingEnhum.rigth),
            m_UITutorialArrow2 = AddArrow(price, grid.m_bb_Select.Rect, AlingEnhum.top),
        });
        yield return price;

        // Step 9, which keeps the last step at number 10, two after "BuyMine".
        yield return AddEmpty(canvas);
        // The parent of the first slot is the row that holds all slots, so the arrow points at the
        // row as a whole.
        yield return AddEnd(canvas, garagePanel, garage, equipment, garage.m_Slots[0].Object.Parent!.Require<UiRect>());
    }

    /// <summary>
    /// This step explains no part of the menu, so it opens no region and shows a dialog instead of
    /// a card beside something.
    /// </summary>
    private static UITutorial AddGift(UiRect canvas, UiRect menu)
    {
        var step = AddStep(canvas, "Gift", menu);
        var card = step.Object.Require<UiRect>().AddDialog("Card", 460);
        card.Object.Require<Panel>().Style = Theme.ChosenCard;
        card.Rect.AddIcon("Icon", Icons.Gift, 64, Theme.Accent).Rect.AtLeast(0, 80);
        card.Rect.AddLabel("Task", Phrase.Of("MenuTutorial.Gift"), Theme.Title, Align.Centre);
        var coins = card.Rect.AddLabel("Coins", "", Theme.Display with { Colour = Theme.Accent }, Align.Centre);
        var collect = card.Rect.AddMenuButton("Collect", Phrase.Of("MenuTutorial.bb_collect"), Theme.AccentButton, Icons.Coins);
        collect.Rect.AtLeast(0, 60);
        var gift = step.Object.Add(new UITutorialStep3GiftCoins { m_txtCoins = coins });
        // Goes through the step's own behaviour, unlike the continue button in AddNote, which
        // calls the manager directly. The coins are handled there.
        collect.Clicked.Add(gift.nextStep);
        step.Object.Require<UISelectOnInput>().selectedObject = collect.Object;
        return step;
    }

    /// <summary>
    /// Builds the last step. Its one text and its arrows are handed to the behaviour, which can
    /// lead the player through several hints without further steps.
    /// </summary>
    private static UITutorial AddEnd(UiRect canvas, UiRect panel, UIUpgradePanel garage, UiRect equipment, UiRect slots)
    {
        var step = AddStep(canvas, "Finder", panel, usesPanel: true);
        // Without a note, the task is the only text, and the behaviour can replace it.
        var card = AddCard(step, Icons.Binoculars, equipment, AlingEnhum.top, ArrowRoom, hasNote: false);
        Open(step, equipment, isFramed: true);
        var message = card.Object.Find("Lines")!.Find("Task")!.Require<Label>();
        message.Size = 22;
        var end = card.Rect.AddMenuButton("Continue", Phrase.Of("Geral.Continue"), Theme.AccentButton);
        // Three of the arrows have no target yet, since it depends on what lies in the lists at
        // that time. The one for the slots and the one for the button are fixed.
        var last = step.Object.Add(new UITutorialStep9End
        {
            m_UIUpgradePanel = garage,
            m_Txt_Msg = message,
            m_end = end,
            m_UITutorialArrow = AddArrow(step, slots, AlingEnhum.bottom),
            m_UITutorialArrow2 = AddArrow(step, null, AlingEnhum.top),
            m_UITutorialArrow2_2 = AddArrow(step, null, AlingEnhum.top),
            m_UITutorialArrow3 = Quieten(AddArrow(step, null, AlingEnhum.top)),
            m_endArrow = AddArrow(step, end.Rect, AlingEnhum.top),
        });
        end.Clicked.Add(last.EndTutorial);
        return step;
    }

    /// <summary>Adds a step that explains a part of a panel until the player presses a button.</summary>
    private static UITutorial AddNote(UiRect canvas, string name, string icon, UiRect panel, UiRect about, AlingEnhum side)
    {
        var step = AddStep(canvas, name, panel);
        Open(step, about, isFramed: true);
        // An invisible image keeps the player from pressing the part that is explained.
        var shield = step.Object.Require<UiRect>().AddImage("Shield");
        // Clear, but it still takes the pointer. The card has to be added after it, or the shield
        // would also catch the clicks on the continue button.
        shield.Color = Color.Clear;
        var card = AddCard(step, icon, about, side);
        var next = card.Rect.AddMenuButton("Continue", Phrase.Of("Geral.Continue"), Theme.SteelButton);
        next.Clicked.Add(canvas.Object.Require<TutorialManager>().Next);
        step.Object.Require<UISelectOnInput>().selectedObject = next.Object;
        return step;
    }

    /// <summary>
    /// Makes a step that shows nothing and only keeps its number in the sequence. It gets no dark
    /// image and no templates, and must not be passed to the helpers that need a UISelectOnInput.
    /// </summary>
    private static UITutorial AddEmpty(UiRect canvas)
    {
        var step = canvas.Add("Empty");
        step.Object.Active = false;
        var tutorial = step.Object.Add(new UITutorial { canvasRef = canvas.Object.Require<Canvas>(), m_autoBuild = false });
        step.Object.Add<EmptyStep>();
        return tutorial;
    }

    /// <summary>
    /// Makes the common base of the visible steps. The step is switched off at once, so that none
    /// is visible before its turn.
    /// </summary>
    private static UITutorial AddStep(UiRect canvas, string name, UiRect panel, bool usesPanel = false)
    {
        var step = canvas.Add(name);
        step.Object.Active = false;
        // LendButton, AddNote and AddGift look for this component to set the first focus, so it
        // has to be added here.
        step.Object.Add<UISelectOnInput>().saveLastSelectedObject = false;
        // Added first, so that cards, twins and arrows lie in front of it. It is also the parent
        // for the pieces of cover.
        var dark = step.AddImage("Covers");
        dark.Color = Dark;
        var tutorial = step.Object.Add(new UITutorial
        {
            canvasRef = canvas.Object.Require<Canvas>(),
            m_PrefabBlockPanel = Cover,
            m_PrefabFrame = Frame,
            m_ParentBlockPanel = dark.Rect,
        });
        step.Object.Add(new MenuStep { Panel = panel, UsesPanel = usesPanel });
        return tutorial;
    }

    private static RowLayout AddCard(
        UITutorial step, string icon, UiRect about, AlingEnhum side, float gap = Theme.Margin, bool hasNote = true)
    {
        // The name of the step selects its texts: "Vehicle" uses MenuTutorial.Vehicle and
        // MenuTutorial.VehicleNote. A renamed step needs renamed phrases.
        var task = Phrase.Of($"MenuTutorial.{step.Object.Name}");
        var card = step.Object.Require<UiRect>().AddLessonCard(icon, task, out var lines);
        if (hasNote)
            lines.Rect.AddLabel("Note", Phrase.Of($"MenuTutorial.{step.Object.Name}Note"), Theme.Body);
        // Only the size lasts. BesideTarget, added next, puts the card at the chosen side of its
        // target, at the distance of the gap.
        card.Rect.At(Align.Centre, 0, 0, 300, 92);
        card.Object.Add(new BesideTarget { Target = about, Side = side, Gap = gap });
        return card;
    }

    /// <summary>Keeps a part of the panel bright.</summary>
    private static void Open(UITutorial step, UiRect region, bool isFramed = false) =>
        step.regionsItems = [.. step.regionsItems, new RegionItem(region, 8) { m_isFramed = isFramed }];

    /// <summary>Keeps one button of the panel bright and usable.</summary>
    /// <param name="step">The step of the tutorial.</param>
    /// <param name="button">The button of the panel.</param>
    /// <param name="make">Makes another button like it.</param>
    /// <param name="goesOn">Whether a click ends the step.</param>
    /// <param name="takesFocus">Whether the button has the focus when the step begins.</param>
    private static void LendButton(
        UITutorial step, Button button, Func<UiRect, Button> make, bool goesOn = false, bool takesFocus = true)
    {
        // Adds to the regions that are already open, whereas the next line replaces the list of
        // twins. A second call for the same step would therefore lose the first twin.
        Open(step, button.Rect, isFramed: true);
        step.cloneItems = [new CloneItem(button.Rect, MakeTwin) { m_onClickMoveNextStep = goesOn }];
        // Otherwise the field stays unset, and the step doesn't move the focus to the twin when it
        // begins.
        if (takesFocus)
            step.m_UISelectOnInput = step.Object.Require<UISelectOnInput>();

        UiRect MakeTwin(UiRect parent)
        {
            // Runs when the twin is needed, not when the steps are built. The caption and the
            // state are those of the real button at that moment, which matters for buttons made
            // with a blank caption. Later changes to the real button don't reach the twin from
            // here.
            var twin = make(parent);
            twin.Caption().Phrase = button.Caption().Phrase;
            twin.Interactable = button.Interactable;
            return twin.Rect;
        }
    }

    /// <summary>Adds an arrow that is visible from the beginning of the step.</summary>
    private static void PointAt(UITutorial step, UiRect target, AlingEnhum side) =>
        AddArrow(step, target, side).Object.Active = true;

    /// <summary>Makes an arrow smaller, paler and still, for parts that needn't be pressed.</summary>
    private static UITutorialArrow Quieten(UITutorialArrow arrow)
    {
        // Without a jump the arrow doesn't bounce.
        arrow.m_Jump = 0;
        arrow.m_image.Color = Color.White.WithAlpha(0.6f);
        arrow.Object.Require<UiRect>().Size = new Vector2(32);
        return arrow;
    }

    /// <summary>
    /// A target of null leaves the arrow without a place until the behaviour of the step sets
    /// rectTransformLink. This method doesn't show the arrow: PointAt does that, or the behaviour
    /// that receives it.
    /// </summary>
    private static UITutorialArrow AddArrow(UITutorial step, UiRect? target, AlingEnhum side)
    {
        var arrow = step.Object.Require<UiRect>().AddLessonArrow();
        arrow.rectTransformLink = target;
        arrow.alingArrow = side;
        return arrow;
    }
}
