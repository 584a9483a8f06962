using Ironvale.Engine.Input;

namespace Ironvale.Engine.UI;

public static partial class Ui
{
    // The dark disc lets the white parts stand out on snow and sand too.
    private static readonly PanelStyle TouchRing = new(
        Color.FromRgb(0x141B2B).WithAlpha(0.5f), Color.FromRgb(0x141B2B).WithAlpha(0.6f), 999,
        Border: Color.White.WithAlpha(0.6f), BorderWidth: 2, Shadow: Color.Black.WithAlpha(0.25f), ShadowSize: 8);

    private static readonly PanelStyle TouchKnob = new(
        Color.White.WithAlpha(0.75f), Color.White.WithAlpha(0.5f), 999, Shadow: Color.Black.WithAlpha(0.35f), ShadowSize: 10);

    extension(UiRect parent)
    {
        /// <summary>
        /// Adds a round button for the touch screen. <paramref name="corner"/> is its anchor in the parent, from (0, 0) at the
        /// bottom left to (1, 1) at the top right.
        /// </summary>
        public TouchButton AddTouchButton(string name, PadControl control, string icon, Vector2 corner)
        {
            var button = parent.AddTouchControl<TouchButton>(name, corner);
            button.Control = control;
            button.Rect.AddPanel("Face", TouchRing);
            button.Rect.AddIcon("Icon", icon, 26, Color.White.WithAlpha(0.85f));
            return button;
        }

        /// <summary>Adds a stick for the touch screen.</summary>
        public TouchStick AddTouchStick(string name, PadStick which, Vector2 corner)
        {
            var stick = parent.AddTouchControl<TouchStick>(name, corner);
            stick.Stick = which;
            var ring = stick.Rect.AddPanel("Ring", TouchRing);
            var knob = ring.Rect.AddPanel("Knob", TouchKnob);
            stick.Knob = knob.Rect.At(Align.Centre, 0, 0, 50, 50);
            return stick;
        }

        private T AddTouchControl<T>(string name, Vector2 corner) where T : TouchControl, new()
        {
            var rect = parent.Add(name);
            rect.AnchorMin = corner;
            rect.AnchorMax = corner;
            rect.Size = new Vector2(100);
            return rect.Object.Add<T>();
        }
    }
}
