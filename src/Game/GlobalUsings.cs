global using System.Diagnostics.CodeAnalysis;
global using System.Globalization;
global using System.Numerics;
global using Engine;
global using Game.Core;
