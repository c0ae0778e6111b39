import Veldrin

QuestionFrame {}
