/*
 * Shows one invitation at a time, with a countdown, and keeps later ones in _waiting. Setup shows
 * an invitation and starts its time, and OnFrame counts down and refuses it when the time is up.
 * Refusing moves on to the next one that can be shown, or closes the window. Accepting sets
 * alreadyGo, which turns off both buttons and the countdown until the room has been entered.
 */
using Varno.Game.Friends;
using Varno.Game.Rooms;
using Varno.Screens.Stages;

namespace Varno.Screens.Rooms;

/// <summary>Somebody asks the player into a room. Whoever doesn't answer stays where he is.</summary>
public sealed class BattleInviteUI : VarnoUIBase, IInvitationScreen
{
    /// <summary>Seconds.</summary>
    private const int INVITE_MAX_TIME = 15;

    [Bound] private Text textInviteMsg = null!, textTime = null!;

    private BattleInviteInfo battleInviteInfo = new();
    private bool alreadyGo;
    private float _until;

    private readonly List<BattleInviteInfo> _waiting = [];

    public override bool ComesUnasked => true;

    /// <summary>Nobody has asked for it, so it sounds different from other windows.</summary>
    protected override void OnCreated()
    {
        base.OnCreated();
        OpenSE = SystemSE.WINDOW_OPEN3;
    }

    /// <summary>Of each player only the newest one waits.</summary>
    public void Add(BattleInviteInfo invitation)
    {
        _waiting.RemoveAll(old => old.Inviter == invitation.Inviter);
        _waiting.Add(invitation);
    }

    public void Setup(BattleInviteInfo invitation, STAGE_TABLE stage, bool isFriendPVP)
    {
        (battleInviteInfo, _until) = (invitation, GameTime.RealSinceStart + INVITE_MAX_TIME);
        textInviteMsg.Value = Texts.GetStr(isFriendPVP ? "DUEL_INVITE" : "COOP_BATTLE_INVITE", Player.NameOf(invitation.InviterName), StageTexts.NameAndMode(stage));
    }

    protected override void OnFrame()
    {
        float left = _until - GameTime.RealSinceStart;
        // Rounded up, so 14.2 seconds left read as 15 and 0 appears only when the time is over.
        textTime.Value = alreadyGo ? "" : Math.Max(0, (int)MathF.Ceiling(left)).Grouped();
        // His own room was still on its way when he was asked.
        if (FriendHelper.IsBusy) base.OnClickCloseBtn();
        else if (left <= 0) OnClickCancelBtn();
    }

    public void OnClickCancelBtn()
    {
        // While the screen is locked a timeout isn't lost: OnFrame calls this again in the next
        // frame.
        if (alreadyGo || IsLock) return;
        while (_waiting is [var next, ..])
        {
            _waiting.RemoveAt(0);
            // Invitations to the room just refused, or to a stage the tables don't know, are
            // dropped on the way.
            if (next.RoomId != battleInviteInfo.RoomId && Tables.GetStage(next.StageId, out STAGE_TABLE? stage))
            {
                Setup(next, stage, stage.n_TYPE != (int)StageType.TeamUp);
                UIManager.Instance.CoverPress();
                return;
            }
        }
        // The base method has to be named, as this class's own override leads back here.
        base.OnClickCloseBtn();
    }

    public override void OnClickCloseBtn() => OnClickCancelBtn();

    public void OnClickGoCoop()
    {
        if (alreadyGo || VarnoBattleServerManager.Instance.CheckCardCountMax()) return;
        alreadyGo = true;
        _until = float.MaxValue;
        _waiting.Clear();
        PlayUISE(SystemSE.OK);
        RoomDoor.Instance.Enter(battleInviteInfo.RoomId, () =>
        {
            // The override would refuse to close now, because alreadyGo is set.
            if (Exists(this)) base.OnClickCloseBtn();
        });
    }
}
