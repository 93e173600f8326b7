namespace Varno.Content.Heroes;

/// <summary>Her bee fights by itself. Where she lets flowers open, friends get warm hands and the bee stings harder. The flowers stay for a while, and among them she hits better.</summary>
public class Ochra : HeroController
{
    private const float Blooms = 0.433f, BloomTime = 1;

    protected override void Skills()
    {
        Calls(0, 0.2f, 0.667f, 0.5f).Starts(Spend).Starts(() => Effect("fxuse_ochra_000", Here));
        Skill(1).OnGround().KeepsFacing().Plays("bursts").Starts(Spend).Starts(() =>
        {
            Says(1);
            Effect("fxuse_ochra_001", Here);
        }).After(Blooms, () =>
        {
            ShootOne(Here);
            HelpFriends(byLink: true);
            ShootRow(Running, Running.FastBulletDatas[^1], Here);
        }).Ends(BloomTime);
    }
}

/// <summary>The bee: it has a second sting for good days.</summary>
public class OchraSKL00 : FollowingPet
{
    public OchraSKL00() => Shoulder = new(1.1f, 1);

    /// <summary>Whatever makes her stronger is good for it, too.</summary>
    protected override SKILL_TABLE Skill => Skills[Skills.Length > 1 && Owner.selfBuffManager.CheckHasEffect(PerBuffManager.BUFF_TYPE.BUFF_ADD_ATK_DMG) ? 1 : 0];
}
