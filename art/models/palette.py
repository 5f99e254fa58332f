"""Colours that several models share; the game's shaders hold those of ground, sky and grass."""
RED, RED_D, CREAM, YELLOW, ORANGE = '#FF2D46', '#C90F36', '#FFF6E2', '#FFD21F', '#FF9300'
CYAN, BLUE, BLUE_D, STEEL, GOLD = '#2FE0FF', '#2C7BFF', '#1B4FD6', '#C9D6EA', '#FFBE1F'
WOOD, WOOD_L, WOOD_D = '#D98E45', '#F7C988', '#B8702F'
VIOLET, VIOLET_D, PINK, GREEN, NAVY = '#8B45FF', '#5A22C9', '#FF4FB0', '#2FD65A', '#27336B'
TRUNK = '#9A6238'
