namespace Utilities;

/// <summary>The events that the game sends, named as the analytics know them.</summary>
public enum AnalyticsEventTypeEnum
{
    transComp, btn3Upg, offerUpd, rwAdComp, intAdComp, rwAdStart, intAdStart, abGroup, sessStart, uiClick, chestUnl, runStart, runComp, levelComp,
    boosterUpg, collectableClaim, devicePerformance, rwAdShown, milestoneStart, milestoneComp, questComp, boosterUsed, questShown, railUsed,
    offerShown, outOfEnergy, btn3UpgRw, tripleItRw,
}

/// <summary>What events may carry, named as the analytics know it.</summary>
public enum AnalyticsParameterEnum
{
    abGroupName, adName, adNtw, adPlace, adRev, appVersion, bolt, btn3Name, btn3NewLvl, deviceId, gamePlace, gold, key, money, offerAction, offerName,
    plyNtw, rwAdDuration, sessCount, sessIntCount, sessPlayt, sessRwCount, ticket, totalAdRev, totalIntCount, totalPlayt, totalRwCount, transCurr,
    transName, transPrice, transScreen, uiName, runnerPlayt, idlePlayt, gem, meters, spinnerlvl, launcherlevel, incomelevel, failtype, runID, levelId,
    collectableName, collectableId, boosterUpgLvl, averageFPS, maxFPS, minFPS, milestoneId, questId, tripleItType, tripleItMult, tripleItScreen,
    tripleItBonus,
}
