namespace Varno.Battle;

/// <summary>Keys that a stage's script presses for the player.</summary>
public sealed class ScriptedKeys(VarnoCharacter hero)
{
    /// <summary>The steps that move a hero, by the numbers of the stage files.</summary>
    private enum Step
    {
        Right = 3, Left, Down, Shoot, Dash, EndDash, Jump, Skill0, Skill1, Skill2,
        /// <summary>Until a place is passed.</summary>
        RightTo = 20, LeftTo,
        /// <summary>As long as he is scared.</summary>
        FleeRight = 67, FleeLeft,
    }

    private readonly List<StageCtrlInsTruction> _steps = [];

    private HeroHooks Hooks => hero.Hooks;

    /// <summary>A second step of a kind gives its times to the one that runs, and both are told of the end.</summary>
    internal void Add(StageCtrlInsTruction step)
    {
        if ((Step)step.tStageCtrl is >= Step.Skill0 and <= Step.Skill2) step.nParam1 = 0;
        foreach (StageCtrlInsTruction known in _steps)
            if (known.tStageCtrl == step.tStageCtrl)
            {
                (known.fTime, known.fWait, known.nParam1, known.nParam2, known.sMsg) = (step.fTime, step.fWait, step.nParam1, step.nParam2, step.sMsg);
                known.RemoveCB += step.RemoveCB;
                return;
            }
        _steps.Add(step);
    }

    internal void Run()
    {
        for (int i = 0; i < _steps.Count;)
        {
            StageCtrlInsTruction step = _steps[i];
            if (step.fTime >= 0 && Passes(step))
            {
                End(i);
                continue;
            }
            if (step.fTime >= 0) Press(step);
            step.fTime -= GameLogicUpdateManager.m_fFrameLen;
            if (step.fTime > 0)
            {
                i++;
                continue;
            }
            Release((Step)step.tStageCtrl);
            End(i);
        }
    }

    private void End(int index)
    {
        StageCtrlInsTruction step = _steps[index];
        _steps.RemoveAt(index);
        step.RemoveCB?.Invoke();
    }

    /// <summary>Whether he has reached the place that he was sent to.</summary>
    private bool Passes(StageCtrlInsTruction step)
    {
        float at = hero.Outside.Transform.Position.X;
        switch ((Step)step.tStageCtrl)
        {
            case Step.RightTo when at > step.nParam1: Hooks.PlayerReleaseRightCB(); return true;
            case Step.LeftTo when at < step.nParam1: Hooks.PlayerReleaseLeftCB(); return true;
            default: return false;
        }
    }

    private void Press(StageCtrlInsTruction step)
    {
        var kind = (Step)step.tStageCtrl;
        switch (kind)
        {
            case Step.FleeRight or Step.FleeLeft when !hero.selfBuffManager.CheckHasEffect(PerBuffManager.BUFF_TYPE.DEBUFF_SCARE): step.fTime = 0; break;
        }
        switch (kind)
        {
            case Step.Right or Step.RightTo or Step.FleeRight: Hooks.PlayerHeldRightCB(); break;
            case Step.Left or Step.LeftTo or Step.FleeLeft: Hooks.PlayerHeldLeftCB(); break;
            case Step.Down: Hooks.PlayerHeldDownCB(); break;
            case Step.Shoot: Hooks.PlayerHeldShootCB(); break;
            case Step.Dash: Hooks.PlayerPressDashCB(ButtonId.DASH); break;
            case Step.EndDash: Hooks.PlayerReleaseDashCB(); break;
            case Step.Jump: Hooks.PlayerPressJumpCB(); break;
            case Step.Skill0 or Step.Skill1 or Step.Skill2:
                if (step.nParam1 == 0) Hooks.PlayerPressSkillCB(kind - Step.Skill0);
                else Hooks.PlayerHeldSkillCB(kind - Step.Skill0);
                step.nParam1 = 1;
                break;
        }
    }

    private void Release(Step kind)
    {
        switch (kind)
        {
            case Step.Right or Step.Left or Step.RightTo or Step.LeftTo or Step.FleeRight or Step.FleeLeft:
                Hooks.PlayerReleaseLeftCB();
                Hooks.PlayerReleaseRightCB();
                break;
            case Step.Down: Hooks.PlayerReleaseDownCB(); break;
            case Step.Skill0 or Step.Skill1 or Step.Skill2: Hooks.PlayerReleaseSkillCB(kind - Step.Skill0); break;
        }
    }
}
