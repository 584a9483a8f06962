/*
 * Adds steps to a tween that read and write a scene object's properties through a pair of
 * delegates. Calling one changes nothing yet: the start value is read when the step begins, and
 * the same tween is returned so that calls chain until it is played.
 */
namespace Ironvale.Engine.Tweening;

/// <summary>
/// Common changes of scene objects. Except for <see cref="Move"/>, they change the local position, rotation or scale.
/// </summary>
public static class ObjectTweens
{
    extension(Tween tween)
    {
        /// <summary>Moves an object to a position in the world.</summary>
        public Tween Move(SceneObject what, Vector3 to, float seconds, Ease ease = Ease.Out) =>
            tween.To(() => what.Position, position => what.Position = position, to, seconds, ease);

        public Tween Scale(SceneObject what, float to, float seconds, Ease ease = Ease.Out) =>
            tween.To(() => what.LocalScale, scale => what.LocalScale = scale, new Vector3(to), seconds, ease);

        public Tween Turn(SceneObject what, Quaternion to, float seconds, Ease ease = Ease.Out) =>
            tween.To(() => what.LocalRotation, rotation => what.LocalRotation = rotation, to, seconds, ease);

        // The angles are scaled by the progress, so 720 degrees really makes two turns, where Turn
        // takes the shorter way.
        public Tween TurnBy(SceneObject what, Vector3 degrees, float seconds, Ease ease = Ease.Out) =>
            tween.TurnBy(() => what.LocalRotation, rotation => what.LocalRotation = rotation, degrees, seconds, ease);

        public Tween Hop(SceneObject what, float height, int count, float seconds) =>
            tween.Hop(() => what.LocalPosition, position => what.LocalPosition = position, height, count, seconds);

        // The swing is added to x and y: strength 0.1 keeps a scale of 1 between 0.9 and 1.1.
        public Tween ShakeScale(SceneObject what, float strength, float seconds) =>
            tween.Shake(() => what.LocalScale, scale => what.LocalScale = scale, strength, seconds);
    }
}
