import Veldrin

    QuestionFrame{}
