using Ironvale.Combat.Items;
using Ironvale.Content.Effects;
using Ironvale.Content.Items;
using Ironvale.Content.Panels.Parts;
using Ironvale.Engine.UI;
using Ironvale.Match;
using Ironvale.Tutorial;
using Ironvale.UI.Framework;
using Ironvale.UI.Hud;
using Ironvale.UI.Widgets;

namespace Ironvale.Content.Maps.Training;

/// <summary>
/// The lessons of the training. Each is a card with a short task, and the key to press or a second line that explains the task.
/// The cards are drawn behind all panels, so that loading screens cover them.
/// </summary>
internal static class Lessons
{
    public static readonly Template Rules = new("TrainingRules", static rules => rules.Add<RulesProcessorTutorialMove>());

    public static void Place()
    {
        var canvas = Ui.MakeCanvas("TutorialUI", order: -1);
        canvas.Object.Require<Canvas>().Enabled = false;
        canvas.Object.Add(new HiddenWhileIdle { Group = canvas.Object.Add<UiGroup>() });
        canvas.Object.Add(new TutorialManager { m_Tutorial = [new tutorialItem("training", [.. AddSteps(canvas)])] });
    }

    private static IEnumerable<UITutorial> AddSteps(UiRect canvas)
    {
        var drive = AddStep(
            canvas, "Drive", Icons.Gamepad, Phrase.Of("Controls.Arrows"), Phrase.Of("Controls.LeftStick"),
            Phrase.Of("Controls.LeftCircle"));
        drive.Object.Add(new tutorialMove2 { m_Stick = AddPointer(drive) });
        yield return drive;

        var fire = AddStep(
            canvas, "Fire", Icons.Crosshairs, Phrase.Of("Controls.Space"), "A", Icons.Crosshairs, byMouse: true, hasNote: true);
        fire.Object.Add(new tutorialMove3
        {
            m_Button = AddPointer(fire),
            m_Note = fire.Object.Find("Card/Lines/Note")!.Require<Label>(),
        });
        yield return fire;

        var seek = AddStep(canvas, "Seek", Icons.Flag);
        seek.Object.Add(new tutorialMove4 { m_UITutorialArrow = AddArrow(seek) });
        yield return seek;

        var mine = AddStep(canvas, "Mine", Icons.Mine, "B", "B", Icons.Bomb);
        mine.Object.Add(new tutorialMove6 { m_Button = AddPointer(mine) });
        yield return mine;

        var overMine = AddStep(canvas, "OverMine", Icons.Bomb);
        overMine.Object.Add(new tutorialMove7
        {
            m_Arrow = MissionArrow.OfItem,
            m_Task = overMine.Object.Find("Card/Lines/Task")!.Require<Label>(),
            m_Note = overMine.Object.Find("Card/Lines/Note")!.Require<Label>(),
        });
        yield return overMine;

        var ammunition = AddStep(canvas, "Ammunition", Icons.Box);
        ammunition.Object.Add(new tutorialMove8
        {
            m_Arrow = MissionArrow.OfPlace,
            m_PeakupAmmoBox = PickupTemplates.Ammunition,
        });
        yield return ammunition;

        var turret = AddStep(
            canvas, "Turret", Icons.Repeat, "W A S D", Phrase.Of("Controls.RightStick"), Phrase.Of("Controls.RightCircle"),
            byMouse: true, hasNote: true);
        turret.Object.Add<tutorialMove10_1>();
        turret.Object.Add(new tutorialMove11
        {
            m_Stick = AddPointer(turret),
            m_Note = turret.Object.Find("Card/Lines/Note")!.Require<Label>(),
        });
        yield return turret;

        var tap = AddStep(canvas, "Tap", Icons.Hand);
        tap.Object.Add<tutorialMove12>();
        yield return tap;

        // The lessons about the gun stand come so late because it fires by itself. If the player placed it earlier, it would
        // destroy the enemy that the last lesson needs.
        var change = AddStep(canvas, "Change", Icons.Box, "2", "RB", Icons.Hand);
        change.Object.Add(new tutorialMove10
        {
            m_ArrowToNext = AddArrowTo(HUDPanel.Instance?.m_im_NextWeapon, change),
            m_UITutorialArrowChange = AddArrowTo(HUDPanel.Instance?.m_im_SecondaryWeapon, change),
        });
        yield return change;

        var gun = AddStep(canvas, "Gun", Icons.Gun, "B", "B", Icons.Bomb, hasNote: true);
        gun.Object.Add(new SetUpGun { m_Button = AddPointer(gun) });
        yield return gun;

        var beat = AddStep(canvas, "Beat", Icons.Crosshairs);
        beat.Object.Add(new BeatEnemy { m_Arrow = MissionArrow.Template });
        yield return beat;
    }

    /// <summary>
    /// Adds a lesson's card. Without a key, a second line explains the task. With a key, a second line can say what else the
    /// player can do, and stays during the praise.
    /// </summary>
    private static UITutorial AddStep(
        UiRect canvas, string name, string icon, Phrase key = default, Phrase pad = default, Phrase touch = default,
        bool byMouse = false, bool hasNote = false)
    {
        var step = canvas.Add(name);
        step.Object.Active = false;
        var card = step.AddLessonCard(icon, Phrase.Of($"Training.{name}"), out var lines);
        card.Rect.At(Align.Bottom, 0, 28, 300, 92);
        card.Object.Add<LessonPlace>();
        card.Object.Add(new Entrance { From = new Vector2(0, -40) });
        var praise = card.Object.Add(new LessonPraise
        {
            m_Icon = card.Object.Find("Icon")!.Require<Label>(),
            m_Task = lines.Object.Find("Task")!.Require<Label>(),
        });
        var note = hasNote || key.IsEmpty ? lines.Rect.AddLabel("Note", Phrase.Of($"Training.{name}Note"), Theme.Body) : null;
        praise.m_Help.Add(key.IsEmpty ? note!.Object : AddKeys(card, key, pad, touch, byMouse));
        return step.Object.Add(new UITutorial { canvasRef = canvas.Object.Require<Canvas>() });
    }

    /// <summary>
    /// Adds the keys for the task, a picture of the mouse if a click can do the task too, the gamepad's control, and that of the
    /// touch screen as it looks there.
    /// </summary>
    private static SceneObject AddKeys(RowLayout card, Phrase key, Phrase pad, Phrase touch, bool byMouse)
    {
        var keys = card.Rect.AddRow("Keys", card.Spacing);
        var keyboard = keys.Rect.AddRow("Keyboard", Theme.Gap);
        AddCap(keyboard.Rect).AddLabel("Name", key, Theme.Heading);
        if (byMouse)
        {
            var click = AddCap(keyboard.Rect);
            click.AddIcon("Mouse", Icons.Mouse, Theme.Heading.Size, Theme.Text);
            click.AddLabel("Click", Phrase.Of("Controls.Click"), Theme.Heading);
        }
        var control = AddCap(keys.Rect);
        control.AddLabel("Name", pad, Theme.Heading);
        var finger = AddCap(keys.Rect);
        finger.AddLabel("Name", touch, Theme.Heading);
        card.Object.Add(new UIControlsHint { m_Keyboard = keyboard.Object, m_Pad = control.Object, m_Touch = finger.Object });
        return keys.Object;
    }

    private static UiRect AddCap(UiRect row)
    {
        var cap = row.AddRow("Key", Theme.SmallGap, new Edges(16, 8));
        cap.Object.Add(new Panel { Style = Theme.Glass with { Radius = 8, ShadowSize = 0 }, TakesPointer = false });
        return cap.Rect;
    }

    private static TouchPointer AddPointer(UITutorial step)
    {
        var arrow = AddArrow(step);
        var ring = step.Object.Require<UiRect>().Add("Ring");
        ring.Object.Add(new Panel
        {
            Style = new PanelStyle(Color.Clear, float.MaxValue) { Border = Theme.Accent, BorderWidth = 5 },
            TakesPointer = false,
        });
        ring.Object.Active = false;
        foreach (var part in (ReadOnlySpan<SceneObject>)[arrow.Object, ring.Object])
            part.Add<HideIfNotTouchEnable>();
        return new TouchPointer(arrow, ring);
    }

    private static UITutorialArrow AddArrow(UITutorial step)
    {
        var arrow = step.Object.Require<UiRect>().AddLessonArrow();
        arrow.Object.Add(new TakesPlace { m_Kind = OverBattle.LessonArrow });
        return arrow;
    }

    /// <summary>Adds an arrow that points to a part of the match's display.</summary>
    private static UITutorialArrow AddArrowTo(Graphic? part, UITutorial step)
    {
        var arrow = AddArrow(step);
        arrow.rectTransformLink = part?.Rect;
        return arrow;
    }

    /// <summary>
    /// Hides the cards until the tank can drive, because players immediately do what a card says. Also hides them while the pause
    /// panel is open, because that panel explains the controls at the same place.
    /// </summary>
    private sealed class HiddenWhileIdle : Component
    {
        private const float FadeSeconds = 0.2f;

        public UiGroup Group { get; set; } = null!;

        protected override void OnCreated() => Group.Alpha = 0;

        protected override void OnFrame()
        {
            var isShown = GameManager.Instance is { iniRoundPlaying: true }
                && WindowsManager.Instance?.abandonGamePanelActive() != true;
            Group.Alpha = isShown ? MathF.Min(1, Group.Alpha + Clock.FrameTime / FadeSeconds) : 0;
        }
    }
}
