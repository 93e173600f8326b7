using Varno.Game.Rooms;
using Varno.Game.Stages;

namespace Varno.Screens.Stages;

/// <summary>Those who shared the stage, beside what it has brought.</summary>
public sealed partial class StageRewardUI
{
    private const int MostPlayers = 2;

    [Bound] private StageRewardPlayer[] player = [];

    private int _players;

    private void ReadyPlayers()
    {
        if (StageRun.Current.IsCoop)
        {
            List<Raw_MemberInfo> members = [.. VarnoBattleServerManager.Instance.ListMemberInfo.Take(MostPlayers)];
            long all = members.Sum(m => (long)m.nALLDMG);
            int[] shares = Raw_MemberInfo.Shares(members);
            for (int i = 0; i < shares.Length; i++)
                // The player's own line may have broken at the end.
                if (members[i].bInGame || members[i].bSawEnd || Player.CheckPlayerIsSelf(members[i].PlayerId)) player[_players++].Setup(members[i], shares[i], isBest: 2L * members[i].nALLDMG > all);
        }
        foreach (StageRewardPlayer card in player) card.SceneObject.IsOn = false;
    }

    private IEnumerator<Wait?> ShowPlayers()
    {
        for (int i = 0; i < _players; i++)
        {
            CanvasGroup card = player[i].SceneObject.GetOrAdd<CanvasGroup>();
            card.SceneObject.IsOn = true;
            yield return Wait.For(Over(FadeTime, part => card.Alpha = part));
        }
    }
}
