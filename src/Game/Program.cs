/*
 * Hands a new game to the desktop platform.
 */
using Engine.Platform.Desktop;
using Game;

// The result becomes the process's exit code.
return DesktopProgram.Run(new WhirlixGame(), args);
