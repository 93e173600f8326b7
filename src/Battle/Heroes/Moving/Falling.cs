namespace Varno.Battle;

/// <summary>Gravity, ceilings and ground: what becomes of a hero's upward or downward speed in each tick, before he moves.</summary>
internal sealed class Falling(VarnoCharacter hero)
{
    private static int Pull => VarnoBattleUtility.FP_Gravity.i * GameLogicUpdateManager.g_fixFrameLenFP.i / 1000;

    private Motion Motion => hero.Motion;
    private Controller2D Body => hero.Controller;

    public void Update()
    {
        ref VInt3 speed = ref Motion.Velocity;
        if (speed.y > 0) Rise(ref speed);
        else if (speed.y < 0 && Motion.Stands)
        {
            Stand();
            speed.y = 0;
        }
        else if (speed.y < 0)
        {
            hero.Ice.Leave();
            LoseGround(ref speed);
        }
        Fall(ref speed);
        if (!Motion.bQuickSand) return;
        speed.x = (int)(speed.x * 0.1f);
        speed.y = (int)(speed.y * Motion.fQuickSand);
        hero.Dash.ResetDashChance();
    }

    private void Rise(ref VInt3 speed)
    {
        hero.Ice.Leave();
        if (hero.CurMainStatus == MainStatus.IDLE) hero.SetStatus(MainStatus.FALL, SubStatus.FALL);
        if (Body.Collisions.above) speed.y = 0;
    }

    private void Stand()
    {
        if (hero.CurMainStatus is MainStatus.IDLE or MainStatus.WALK)
        {
            // Whoever was stopped just above the ground has never landed.
            hero.Dash.ResetDashChance();
            hero.Jump.Count = 0;
        }
        switch (hero.CurMainStatus)
        {
            case MainStatus.IDLE: hero.Ice.Touch(walks: false); return;
            case MainStatus.WALK or MainStatus.DASH: hero.Ice.Touch(walks: true); return;
        }
        hero.Ice.Leave();
        switch (hero.CurMainStatus)
        {
            case MainStatus.JUMP or MainStatus.FALL or MainStatus.WALLGRAB:
                if (Body.JumpThrough) break;
                Land(endsHover: true);
                hero.SetStatus(MainStatus.IDLE, SubStatus.LAND);
                break;
            case MainStatus.CROUCH or MainStatus.AIRDASH or MainStatus.GIGA_ATTACK or MainStatus.TELEPORT_OUT or MainStatus.SLASH or MainStatus.RIDE_ARMOR:
                if (Body.CollisionsOld.below) break;
                Land(endsHover: false);
                if (hero.Keys.IsHeld(ButtonId.DOWN)) hero.SetStatus(MainStatus.CROUCH, SubStatus.CROUCH_LOOP);
                else hero.SetStatus(MainStatus.IDLE, SubStatus.LAND);
                break;
        }
    }

    private void Land(bool endsHover)
    {
        hero.Dash.ResetDashChance();
        hero.Dash.IsDash = false;
        hero.Jump.Count = 0;
        hero.Dash.PlayerStopDashing();
        hero.Hover.PlayerStopHovering(endsHover);
        if (hero.Keys.Way == 0) Motion.Velocity.x = 0;
        if (hero.CurMainStatus == MainStatus.CROUCH) return;
        hero.Hooks.PlayCharaSeCB(CharaSE.CHAKUCHI);
        hero.Looks.Play(hero.Looks.LandFx);
    }

    /// <summary>He ran over an edge, or has risen as high as he gets. Whoever runs on doesn't stop in the air.</summary>
    private void LoseGround(ref VInt3 speed)
    {
        if (hero.CurMainStatus is MainStatus.IDLE or MainStatus.WALK or MainStatus.DASH)
        {
            if (Motion.Ground.Found) return;
            hero.SetStatus(MainStatus.FALL, SubStatus.FALL);
            if (hero.Dash.SpendIfDashing()) hero.Dash.IsDash = false;
            speed.x = Motion.Steered;
        }
        else if (hero.CurMainStatus == MainStatus.JUMP)
        {
            if (Body.CollisionsOld.below)
            {
                hero.Dash.SpendIfDashing();
                speed.x = Motion.Steered;
            }
            if (hero.CurSubStatus == SubStatus.JUMP_SLASH) hero.SetStatus(MainStatus.FALL, SubStatus.FALL_SLASH);
            else if (hero.CurSubStatus != SubStatus.JUMP_HOVERING) hero.SetStatus(MainStatus.FALL, SubStatus.FALL);
        }
    }

    private void Fall(ref VInt3 speed)
    {
        bool hangs = hero.CurMainStatus switch
        {
            MainStatus.AIRDASH => true,
            MainStatus.HURT => !Motion.Ground.Found,
            _ => false,
        };
        if (hangs || hero.Hp < 1)
        {
            speed.y = 0;
            return;
        }
        if (hero.CheckActStatus(MainStatus.JUMP, SubStatus.JUMP_HOVERING)) hero.Hover.Rest();
        if (Motion.IgnoreGravity)
        {
            speed.y = hero.Hover.Bob(speed.y);
            return;
        }
        // The fastest fall is the fastest rise, too.
        int factor = Motion.GravityMultiplier.i;
        int fastest = hero.CurMainStatus == MainStatus.WALLGRAB ? Motion.WallSlideGravity : VarnoBattleUtility.FP_MaxGravity.i;
        int y = speed.y + Pull * factor / 1000 + Motion.Field.y + VarnoBattleUtility.GlobalGravityExtra.y;
        speed.x += Motion.Field.x;
        speed.y = Math.Sign(y) * Math.Min(Math.Abs(y), Math.Abs(fastest * factor / 1000));
    }
}
