namespace Localization;

/// <summary>The languages of the game. Saved numbers stand for them, so a number never changes its meaning.</summary>
public enum LocalizationLanguage
{
    English = 0,
    Turkish = 1,
    Japanese = 2,
    German = 3,
    Russian = 4,
    Portuguese = 5,
    Spanish = 6,
    Thai = 7,
    French = 8,
    Korean = 9,
}
