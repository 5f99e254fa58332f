namespace Utilities;

/// <summary>The events that the game sends, named as the analytics know them.</summary>
public enum AnalyticsEventTypeEnum
{
    transComp, btn3Upg, rwAdComp, intAdComp, rwAdStart, intAdStart, abGroup, sessStart, uiClick, runStart, runComp, levelComp, boosterUpg,
    collectableClaim, devicePerformance, milestoneStart, milestoneComp, questComp,
    boosterUsed, questShown, railUsed, outOfEnergy, btn3UpgRw, tripleItRw,
}

/// <summary>What events may carry, named as the analytics know it.</summary>
public enum AnalyticsParameterEnum
{
    abGroupName, adName, adNtw, adPlace, adRev, appVersion, btn3Name, btn3NewLvl, deviceId, gold, money, plyNtw, sessCount, sessIntCount, sessPlayt,
    sessRwCount, totalAdRev, totalIntCount, totalPlayt, totalRwCount, transCurr, transName, transPrice, transScreen, uiName, runnerPlayt, idlePlayt,
    meters, spinnerlvl, launcherlevel, incomelevel, failtype, runID, levelId, collectableName, collectableId, boosterUpgLvl, averageFPS, maxFPS,
    minFPS, milestoneId, questId, tripleItType, tripleItMult, tripleItScreen, tripleItBonus,
}
