/*
 * Sends requests for missions, lessons and friends' energy through Ask, and stores what the
 * replies bring before the caller's callback runs. Mission records are merged into dicMission,
 * finished lessons go into TutorialList. Both lesson calls pass through UnlessDone, which consults
 * that list first, so a lesson's items have to be fetched before its flag is set.
 */
namespace Varno.Game;

/// <summary>The calls of missions and lessons, and of energy that friends give each other.</summary>
public sealed partial class PlayerNetManager
{
    public void RetrieveCompletedMissionReq(Callback? p_cb = null, Action<bool>? completed = null) =>
        Ask<RetrieveCompletedMissionRes>(new RetrieveCompletedMissionReq(), res =>
        {
            Keep(res.CompletedMissionList);
            p_cb.CheckTargetToInvoke();
        }, completed);

    public void ReceiveMissionRewardReq(List<int> listMissionID, Action<List<NetRewardInfo>>? p_cb = null, Action<bool>? completed = null) =>
        Ask<ReceiveMissionRewardRes>(new ReceiveMissionRewardReq { MissionIDList = listMissionID }, res =>
        {
            UpdatePlayerInfo(res.PlayerInfo);
            Keep(res.CompletedMissionList);
            // Runs last, so the callback already finds the claimed missions updated; without a
            // reward list it isn't called.
            if (Rewards(res.RewardEntities) is { } list) p_cb.CheckTargetToInvoke(list);
        }, completed);

    private void Keep(List<NetMissionInfo> missions)
    {
        // Merges without clearing: a mission that the reply leaves out keeps its earlier record.
        foreach (NetMissionInfo mission in missions) dicMission.Value(mission.MissionID).netMissionInfo = mission;
    }

    /// <summary>Marks a lesson as done. The server hears of each once.</summary>
    public void TurtorialFlagRq(int tutorialFlag, Callback? p_cb = null, Action<bool>? completed = null) => UnlessDone(tutorialFlag, p_cb, completed, () =>
        Ask<SetTutorialFlagRes>(new SetTutorialFlagReq { Flag = tutorialFlag }, res =>
        {
            // Two requests for one lesson can both be sent before the first reply arrives, so the
            // list is checked again here.
            if (!TutorialList.Contains(res.Flag)) TutorialList.Add(res.Flag);
            TutorialList.Sort();
            p_cb.CheckTargetToInvoke();
        }, completed));

    /// <summary>Fetches what a lesson gives; the lesson itself isn't done by it.</summary>
    public void RetrieveTutorialItemReq(int tutorialFlag, Callback? p_cb = null, Action<bool>? completed = null) => UnlessDone(tutorialFlag, p_cb, completed, () =>
        Ask<RetrieveTutorialItemRes>(new RetrieveTutorialItemReq { Flag = tutorialFlag }, res => Paid(res.ItemList, p_cb), completed));

    /// <summary>
    /// For a finished lesson both callbacks run at once, before this method returns, and completed
    /// gets true although nothing was sent. Callers must be ready for that.
    /// </summary>
    private void UnlessDone(int tutorialFlag, Callback? p_cb, Action<bool>? completed, Action ask)
    {
        if (!TutorialList.Contains(tutorialFlag))
        {
            // The request carries the callbacks itself; falling through would run them a second
            // time.
            ask();
            return;
        }
        p_cb.CheckTargetToInvoke();
        completed?.Invoke(true);
    }

    /// <summary>The friends whose energy the player has already used today.</summary>
    public void RetrieveGiverListReq(Action<List<string>>? p_cb = null, Action<bool>? completed = null) =>
        Ask<RetrieveGiverListRes>(new RetrieveGiverListReq(), res =>
        {
            // An empty list still reaches the callback, a null one doesn't.
            if (res.FriendPlaerIDList is { } givers) p_cb.CheckTargetToInvoke(givers);
        }, completed);

    public void RetrieveFriendGiftAPReq(List<string> listPlayerID, Callback? p_cb = null, Action<bool>? completed = null) =>
        Ask<RetrieveFriendGiftAPRes>(new RetrieveFriendGiftAPReq { FriendPlaerIDList = listPlayerID }, res =>
        {
            UpdatePlayerInfo(res.PlayerInfo);
            p_cb.CheckTargetToInvoke();
        }, completed);

    /// <summary>
    /// Nothing from the reply is stored, so a caller that shows who was given energy has to note it
    /// in its callback.
    /// </summary>
    public void GiveAPToFriendReq(List<string> listPlayerID, Callback? p_cb = null, Action<bool>? completed = null) =>
        Ask<GiveFriendAPRes>(new GiveFriendAPReq { FriendIDList = listPlayerID }, _ => p_cb.CheckTargetToInvoke(), completed);
}
