global using System.Numerics;
global using Ironvale.Engine.Maths;
global using Ironvale.Engine.Objects;
global using Ironvale.Engine.Platform;
global using Ironvale.Engine.Tests;
global using Ironvale.Foundation;
global using Ironvale.MasterServer.Core;
