using Varno.Battle;
using Varno.Content.Bosses;
using Varno.Content.Mobs;

namespace Varno.Content.Tests;

public class CastCrewTests : WardenFixture
{
    private const int Madra = 7941, Kaolin = 7951, First = 7961, Celadon = 7971, Galena = 7981, Vermil = 7991, VermilOverfired = 7994, Rutil = 8001, RutilDog = 8011, Sepion = 8021, Gessa = 8031, Chamot = 8041;

    [Theory]
    [InlineData(Madra, (int)CastOfMadra.MainStatus.Skill0, 6)]
    [InlineData(Madra, (int)CastOfMadra.MainStatus.Skill2, 10)]
    [InlineData(Kaolin, (int)CastOfKaolin.MainStatus.Skill0, 6)]
    [InlineData(Kaolin, (int)CastOfKaolin.MainStatus.Skill1, 6)]
    [InlineData(Kaolin, (int)CastOfKaolin.MainStatus.Skill2, 6)]
    [InlineData(Kaolin, (int)CastOfKaolin.MainStatus.Skill3, 6)]
    [InlineData(First, (int)TheFirstCast.MainStatus.Skill0, 4)]
    [InlineData(First, (int)TheFirstCast.MainStatus.Skill2, 7)]
    [InlineData(First, (int)TheFirstCast.MainStatus.Skill3, 7)]
    [InlineData(First, (int)TheFirstCast.MainStatus.Skill4, 7)]
    [InlineData(First, (int)TheFirstCast.MainStatus.Skill5, 7)]
    [InlineData(Celadon, (int)CastOfCeladon.MainStatus.Skill0, 7)]
    [InlineData(Celadon, (int)CastOfCeladon.MainStatus.Skill1, 3)]
    [InlineData(Celadon, (int)CastOfCeladon.MainStatus.Skill4, 8)]
    [InlineData(Celadon, (int)CastOfCeladon.MainStatus.Skill5, 8)]
    [InlineData(Celadon, (int)CastOfCeladon.MainStatus.Skill7, 7)]
    [InlineData(Celadon, (int)CastOfCeladon.MainStatus.Skill8, 2)]
    [InlineData(Galena, (int)CastOfGalena.MainStatus.Skill0, 7)]
    [InlineData(Galena, (int)CastOfGalena.MainStatus.Skill1, 7)]
    [InlineData(Galena, (int)CastOfGalena.MainStatus.Skill2, 4)]
    [InlineData(Galena, (int)CastOfGalena.MainStatus.Skill3, 4)]
    [InlineData(Galena, (int)CastOfGalena.MainStatus.Skill4, 7)]
    [InlineData(Vermil, (int)CastOfVermil.MainStatus.Skill0, 7)]
    [InlineData(Vermil, (int)CastOfVermil.MainStatus.Skill2, 8)]
    [InlineData(Vermil, (int)CastOfVermil.MainStatus.Skill4, 7)]
    [InlineData(Vermil, (int)CastOfVermil.MainStatus.Skill5, 7)]
    [InlineData(Vermil, (int)CastOfVermil.MainStatus.Skill6, 7)]
    [InlineData(Vermil, (int)CastOfVermil.MainStatus.Skill7, 7)]
    [InlineData(VermilOverfired, (int)CastOfVermil.MainStatus.Skill8, 3)]
    [InlineData(VermilOverfired, (int)CastOfVermil.MainStatus.Skill9, 7)]
    [InlineData(Rutil, (int)CastOfRutil.MainStatus.Skill0, 7)]
    [InlineData(Rutil, (int)CastOfRutil.MainStatus.Skill1, 8)]
    [InlineData(Rutil, (int)CastOfRutil.MainStatus.Skill2, 3)]
    [InlineData(Rutil, (int)CastOfRutil.MainStatus.Skill3, 2)]
    [InlineData(Rutil, (int)CastOfRutil.MainStatus.Skill4, 7)]
    [InlineData(Rutil, (int)CastOfRutil.MainStatus.Skill5, 7)]
    [InlineData(Rutil, (int)CastOfRutil.MainStatus.Skill6, 7)]
    [InlineData(Rutil, (int)CastOfRutil.MainStatus.Skill7, 2)]
    [InlineData(RutilDog, (int)CastOfRutilDog.MainStatus.Skill0, 7)]
    [InlineData(RutilDog, (int)CastOfRutilDog.MainStatus.Skill1, 8)]
    [InlineData(RutilDog, (int)CastOfRutilDog.MainStatus.Skill2, 7)]
    [InlineData(RutilDog, (int)CastOfRutilDog.MainStatus.Skill4, 7, true)]
    [InlineData(Sepion, (int)CastOfSepion.MainStatus.Skill0, 8)]
    [InlineData(Sepion, (int)CastOfSepion.MainStatus.Skill1, 4)]
    [InlineData(Sepion, (int)CastOfSepion.MainStatus.Skill2, 8)]
    [InlineData(Sepion, (int)CastOfSepion.MainStatus.Skill3, 7)]
    [InlineData(Sepion, (int)CastOfSepion.MainStatus.Skill4, 8)]
    [InlineData(Gessa, (int)CastOfGessa.MainStatus.Skill0, 6)]
    [InlineData(Gessa, (int)CastOfGessa.MainStatus.Skill1, 6)]
    [InlineData(Gessa, (int)CastOfGessa.MainStatus.Skill2, 6, true)]
    [InlineData(Chamot, (int)CastOfChamot.MainStatus.Skill0, 8)]
    [InlineData(Chamot, (int)CastOfChamot.MainStatus.Skill1, 7)]
    [InlineData(Chamot, (int)CastOfChamot.MainStatus.Skill3, 7)]
    [InlineData(Chamot, (int)CastOfChamot.MainStatus.Skill4, 7)]
    [InlineData(Chamot, (int)CastOfChamot.MainStatus.Skill6, 2)]
    [InlineData(Chamot, (int)CastOfChamot.MainStatus.Chase, 8)]
    public void Whoever_stands_in_the_way_of_a_move_is_hit_after_a_fair_warning(int id, int move, float away, bool sends = false) => StandsOpen(HitsAfterFairWarning(id, move, away, sends));

    [Theory]
    [InlineData(Madra)]
    [InlineData(Kaolin)]
    [InlineData(First)]
    [InlineData(Celadon)]
    [InlineData(Galena)]
    [InlineData(Vermil)]
    [InlineData(VermilOverfired)]
    [InlineData(Rutil)]
    [InlineData(RutilDog)]
    [InlineData(Sepion)]
    [InlineData(Gessa)]
    [InlineData(Chamot)]
    public void A_minute_with_them_hurts_and_their_end_leaves_nothing(int id) => HurtsAndLeavesNothing(id, stays: true);

    [Fact]
    public void The_first_cast_changes_its_glaze_with_each_fifth_and_mends_itself_once()
    {
        PhasedEnemy cast = Comes(First);
        Loses(21);
        Until(() => cast.Is(TheFirstCast.MainStatus.Skill6), 30);
        Until(() => cast.Is(TheFirstCast.MainStatus.Idle), 5);
        Loses(35);
        int low = cast.Hp;
        Until(() => cast.Is(TheFirstCast.MainStatus.Skill7), 30);
        Until(() => cast.Hp > low, 3);
        int mending = cast.Hp;
        Loses(10);
        Assert.Equal(mending, cast.Hp);
        Until(() => cast.Is(TheFirstCast.MainStatus.Idle), 10);
        Assert.Equal(low + cast.MaxHp / 2, cast.Hp);
        Loses(50);
        Until(() => cast.Is(TheFirstCast.MainStatus.Skill6), 30);        // it can do that only once

        void Loses(int percent) => cast.Hurt(new() { dmg = cast.MaxHp / 100 * percent });
    }

    [Theory]
    [InlineData(1, false, false)]
    [InlineData(1, true, true)]
    [InlineData(2, false, true)]
    public void The_first_cast_bursts_in_the_air_for_whoever_knows_it(int difficulty, bool won, bool inTheAir)
    {
        MeetIn(difficulty, won);
        PhasedEnemy cast = Comes(First);
        cast.Controller.SetLogicPosition(new(new Vector3(3, 4, 0)));
        Frames(6);
        cast.Kill();
        Frames(150);
        Assert.Equal(inTheAir, cast.Transform.Position.Y > 2);
        Until(() => cast.DeadPlayCompleted, 12);
    }

    [Theory]
    [InlineData(CastOfVermil.MainStatus.Skill0, 3, false)]
    [InlineData(CastOfVermil.MainStatus.Skill4, 1, true)]
    public void Vermil_has_the_long_blade_on_its_back_until_it_cuts(CastOfVermil.MainStatus move, int cuts, bool glows)
    {
        PhasedEnemy cast = Comes(Vermil);
        cast.UpdateStatus((int)move, "", null);
        Until(() => cast.CheckActStatus((int)move, cuts), 10);
        Assert.Equal((false, true, glows), (Shows("Back"), Shows("Blade"), Shows("Aura")));
        Until(() => cast.Is(CastOfVermil.MainStatus.Idle), 10);
        Assert.Equal((true, false, false), (Shows("Back"), Shows("Blade"), Shows("Aura")));

        bool Shows(string part) => cast.Transform.FindDeep(part)!.SceneObject.IsOn;
    }

    [Fact]
    public void Sepion_leaves_his_knife_and_all_burst_when_he_shuts_the_book()
    {
        PhasedEnemy cast = Comes(Sepion);
        cast.UpdateStatus((int)CastOfSepion.MainStatus.Skill1, "", null);
        Until(() => Knife is { InGame: true }, 10);
        StandsOpen(cast);
        Frames(60);
        Assert.True(Knife!.InGame);
        _hero.Controller.SetLogicPosition(Knife.Controller.LogicPosition + new VInt3(2000, 0, 0));
        int health = _hero.Hp;
        cast.UpdateStatus((int)CastOfSepion.MainStatus.Skill6, "", null);
        Until(() => Knife is null, 5);
        Assert.True(_hero.Hp < health);
    }

    private static PaperKnife? Knife => Scenes.FindAll<PaperKnife>().FirstOrDefault(static knife => knife.InGame);

    [Fact]
    public void A_dog_comes_once_and_goes_with_its_master()
    {
        PhasedEnemy cast = Comes(RutilDog);
        for (int i = 0; i < 2; i++)
        {
            cast.UpdateStatus((int)CastOfRutilDog.MainStatus.Skill4, "", null);
            Until(() => Dogs > 0, 10);
            StandsOpen(cast);
            cast.Activate = false;                                            // he waits
            Assert.Equal(1, Dogs);
            cast.Activate = true;
        }
        cast.Kill();
        Until(() => Dogs == 0, 5);
    }

    private static int Dogs => Scenes.FindAll<DoorstopDog>().Count(static dog => dog.InGame);
}
