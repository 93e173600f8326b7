namespace Varno.Battle;

/// <summary>Somebody leaves the window for a moment: the battle goes on, somebody else leads, and he catches up when he comes back.</summary>
public sealed partial class StageSyncManager
{
    private double _awaySince;

    protected override void OnAppPaused(bool paused)
    {
        if (!StageUpdate.gbIsNetGame || StageUpdate.Running is not { } stage) return;
        // Somebody must still tell the others who has won.
        if (paused) StageUpdate.ReqChangeHost();
        if (stage.IsEnd) return;
        if (paused)
        {
            LockStep.Say(isAwaited: false);
            SendPlayerCheckConnect(Me, (int)Contact.Away);
            _awaySince = GameTime.RealNow;
            StageUpdate.bWaitReconnect |= !StageUpdate.bIsHost && Room.ListMemberInfo.Count > 0;
            return;
        }
        StageUpdate.BackAllBulletByDisconnect();
        InputManager.Instance.ClearManualInput();
        if (StageUpdate.GetMainPlayerVC() is { } hero)
        {
            hero.PlayerReleaseLeftCB();
            hero.PlayerReleaseRightCB();
            hero.PlayerReleaseDownCB();
            hero.Shots.DropSkill();
        }
        if (StageUpdate.gbStageReady) stage.fStageUseTime += (float)(GameTime.RealNow - _awaySince);
        stage.SendReConnectMsg();
    }
}
