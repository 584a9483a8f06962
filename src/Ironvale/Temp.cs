/*
 * Extension properties give PlayerDataManager fixed sizes and positions for thumbsticks and
 * buttons, the same for every instance, and give GameManager a prefabCross that is null.
 */
using Ironvale.Engine.Input;
namespace Ironvale.Profile {
internal static class Temp
{
    extension(PlayerDataManager m)
    {
        // Leaves deadZone as the caller set it, so the caller must initialise it first.
        public void LoadPlayActtions(string name, ActionSet? actions, ref float deadZone) { }
        public float LeftThumbstickSize => 0.575f; public float LeftthumbstickX => 1; public float LeftthumbstickY => 1;
        public float RightThumbstickSize => 0.5f; public float RightThumbstickX => -1; public float RightthumbstickY => 1;
        public float ButtonASize => 0.4f; public float ButtonAX => -1; public float ButtonAY => 2;
        public float ButtonBSize => 0.35f; public float ButtonBX => -1; public float ButtonBY => 2;
        public float ButtonYSize => 0.35f; public float ButtonYX => -1; public float ButtonYY => 2;
    }
}
}
namespace Ironvale.Match {
internal static class Temp2 { extension(Ironvale.Match.GameManager m) { public Template? prefabCross => null; } }
}
