namespace Utilities;

/// <summary>The events of the game, named as the analytics know them. The last line is of those that nothing sends yet.</summary>
public enum AnalyticsEventTypeEnum
{
    transComp, btn3Upg, rwAdComp, intAdComp, rwAdStart, intAdStart, abGroup, sessStart, uiClick, runStart, runComp, levelComp, boosterUpg,
    collectableClaim, devicePerformance, milestoneStart, milestoneComp, questComp,
    boosterUsed, questShown, railUsed, outOfEnergy, btn3UpgRw, tripleItRw,
    offerUpd, offerShown, chestUnl, rwAdShown,
}

/// <summary>
/// What events may carry, named as the analytics know it. The last line is of what none carries yet; its second half are currencies of modes
/// that aren't there.
/// </summary>
public enum AnalyticsParameterEnum
{
    abGroupName, adName, adNtw, adPlace, adRev, appVersion, btn3Name, btn3NewLvl, deviceId, gold, money, plyNtw, sessCount, sessIntCount, sessPlayt,
    sessRwCount, totalAdRev, totalIntCount, totalPlayt, totalRwCount, transCurr, transName, transPrice, transScreen, uiName, runnerPlayt, idlePlayt,
    meters, spinnerlvl, launcherlevel, incomelevel, failtype, runID, levelId, collectableName, collectableId, boosterUpgLvl, averageFPS, maxFPS,
    minFPS, milestoneId, questId, tripleItType, tripleItMult, tripleItScreen, tripleItBonus,
    gamePlace, rwAdDuration, offerAction, offerName, bolt, gem, key, ticket,
}
